/*
 * Fills placeholders in layout texts and writes the texts to disk, making missing folders on the
 * way.
 */
#include "art/skeletons/layoutFile.h"

#include <fstream>
#include <stdexcept>

void saveLayout(const std::filesystem::path& folder, const std::string& name, const std::string& text) {
    const std::filesystem::path file = folder / (name + ".layout.json");
    std::filesystem::create_directories(file.parent_path());
    std::ofstream out(file);
    out << text;
    // Closing flushes the buffer, so the check below also catches a write that fails only now.
    out.close();
    if (!out)
        throw std::runtime_error("cannot write " + file.string());
}

std::string replaced(std::string text, const std::string& word, const std::string& by) {
    // The search goes on behind the inserted text, so it ends even if `by` contains `word`. `word`
    // must not be empty.
    for (std::size_t at = text.find(word); at != std::string::npos; at = text.find(word, at + by.size()))
        text.replace(at, word.size(), by);
    return text;
}
