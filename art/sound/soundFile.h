#pragma once

#include <filesystem>
#include <vector>

// Writes samples from -1 to 1 into a file. Throws when it can't be written.
void writeWav(const std::filesystem::path& file, const std::vector<float>& samples, int rate);
// Writes compressed music, a twentieth of the size.
void writeOgg(const std::filesystem::path& file, const std::vector<float>& left,
              const std::vector<float>& right, int rate);
