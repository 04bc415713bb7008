#pragma once

#include <filesystem>
#include <vector>

// Writes samples from -1 to 1 into a file; one that can't be written throws.
void writeWav(const std::filesystem::path& file, const std::vector<float>& samples, int rate);
// Packed, to a twentieth of its size.
void writeOgg(const std::filesystem::path& file, const std::vector<float>& left,
              const std::vector<float>& right, int rate);
