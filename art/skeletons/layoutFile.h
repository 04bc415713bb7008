#pragma once

#include <filesystem>
#include <string>

// Writes `name`.layout.json; engine/layout/README.md tells its form.
void saveLayout(const std::filesystem::path& folder, const std::string& name, const std::string& text);

// The text with every `word` exchanged.
std::string replaced(std::string text, const std::string& word, const std::string& by);
