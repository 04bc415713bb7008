/*
 * Finds the assets folder and its design files, and hands their text to the level readers.
 * Failures become an empty result or a fault in the reading.
 */
#include "tools/levelAssets/levelFiles.h"

#include <algorithm>
#include <fstream>
#include <optional>
#include <sstream>

namespace fs = std::filesystem;

namespace {

std::optional<std::string> contentOf(const fs::path& path) {
    std::ifstream file(path);
    std::ostringstream text;
    // A folder can be opened like a file on Linux, so it is ruled out by itself. An empty file
    // counts as unreadable, too, because inserting no characters makes the stream fail.
    if (!file || fs::is_directory(path) || !(text << file.rdbuf()))
        return {};
    return text.str();
}

} // namespace

LevelReading readLevelFile(const fs::path& path) {
    const auto text = contentOf(path);
    return text ? readLevelDesign(*text, path.string())
                : LevelReading{nullptr, {path.string() + ": can't be read"}};
}

LevelTable readLevelTables(const fs::path& assets) {
    return readLevelTable(contentOf(assets / "config/levelConfig.json").value_or(""),
                          contentOf(assets / "config/mapConfig.json").value_or(""));
}

fs::path findAssets() {
    const fs::path assets = "assets/res";
    std::error_code ignored;
    if (fs::is_directory(assets / "levels", ignored))
        return assets;
    for (auto folder = fs::read_symlink("/proc/self/exe", ignored).parent_path(); !folder.empty();
         folder = folder.parent_path()) {
        if (fs::is_directory(folder / assets / "levels", ignored))
            return fs::proximate(folder / assets, ignored);
        // The parent of the root is the root itself, so the loop would never end without this.
        if (folder == folder.root_path())
            break;
    }
    return assets;
}

std::vector<fs::path> findLevelFiles(const fs::path& assets) {
    std::vector<fs::path> files;
    std::error_code ignored;
    for (const auto& entry : fs::directory_iterator(assets / "levels", ignored))
        if (entry.path().extension() == ".json")
            files.push_back(entry.path());
    std::sort(files.begin(), files.end(), [](const fs::path& a, const fs::path& b) {
        const auto nameA = a.stem().string();
        const auto nameB = b.stem().string();
        // Comparing lengths first sorts the numbers by value: 99 comes before 100, which plain
        // text order would turn round.
        return std::pair(nameA.size(), nameA) < std::pair(nameB.size(), nameB);
    });
    return files;
}
