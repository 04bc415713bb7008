#include "tools/servers/assets.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>

std::string readAsset(const std::string& file) {
    const auto program = std::filesystem::read_symlink("/proc/self/exe");
    std::ifstream content(program.parent_path() / "assets/res" / file);
    if (!content)
        throw std::runtime_error("The servers can't read " + file);
    return {std::istreambuf_iterator(content), {}};
}
