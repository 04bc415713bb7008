#include "engine/files/assetFile.h"

std::string assetFile(std::string_view name, std::string_view ending) {
    const size_t folder = name.rfind('/');
    const size_t dot = name.rfind('.');
    const bool hasEnding = dot != name.npos && (folder == name.npos || dot > folder);
    return std::string(name.substr(0, hasEnding ? dot : name.npos)).append(ending);
}
