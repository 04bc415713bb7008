// A folder for a single test, which is removed at its end. If possible, it is kept in memory: the game
// flushes its files, and with a disk that would take longer than most tests.
#pragma once

#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>

class TemporaryFolder {
public:
    TemporaryFolder() {
        const std::filesystem::path memory = "/dev/shm";
        const auto root = std::filesystem::exists(memory) ? memory : std::filesystem::temp_directory_path();
        std::string pattern = (root / "quorvella-test-XXXXXX").string();
        if (!::mkdtemp(pattern.data()))
            throw std::runtime_error("No temporary folder: " + pattern);
        path = pattern;
    }
    ~TemporaryFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;

    std::filesystem::path operator/(const std::filesystem::path& name) const { return path / name; }

    std::filesystem::path path;
};
