#include "tools/servers/assets.h"

#include <filesystem>
#include <fstream>
#include <iterator>

namespace {

std::string readFile(const std::filesystem::path& path) {
    std::ifstream content(path);
    if (!content)
        throw std::runtime_error("The servers can't read " + path.filename().string());
    return {std::istreambuf_iterator(content), {}};
}

} // namespace

std::string readAsset(const std::string& file) {
    return readFile(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets/res" / file);
}

std::string readServerTable(const std::string& file) {
    return readFile(SERVER_TABLES + file);
}
