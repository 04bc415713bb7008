#pragma once

#include <filesystem>
#include <string>

// Writes `name`.layout.json. The format is described in engine/layout/README.md.
void saveLayout(const std::filesystem::path& folder, const std::string& name, const std::string& text);

// Replaces every `word` in the text.
std::string replaced(std::string text, const std::string& word, const std::string& by);
