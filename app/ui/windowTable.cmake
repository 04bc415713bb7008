# cmake -D FROM=app/ui -D TO=FILE -P windowTable.cmake: writes the table that windows.h uses. It has a row for
# every window class whose header contains a module path.
file(GLOB_RECURSE headers RELATIVE ${FROM} ${FROM}/*/*.h)
set(includes "")
set(rows "")
foreach(header IN LISTS headers)
    file(STRINGS ${FROM}/${header} isWindow REGEX "static constexpr auto modulePath = ")
    if(isWindow)
        file(STRINGS ${FROM}/${header} line REGEX "^class .* final : public ")
        string(REGEX REPLACE "^class ([A-Za-z0-9_]+).*" "\\1" class "${line}")
        string(APPEND includes "#include \"app/ui/${header}\"\n")
        string(APPEND rows "    {${class}::modulePath, [] { return WindowClass::of<${class}>(); }},\n")
    endif()
endforeach()
file(CONFIGURE OUTPUT ${TO} @ONLY CONTENT [[
#include "app/screens/windows.h"

@includes@
#include <algorithm>

namespace {

constexpr struct {
    std::string_view modulePath;
    WindowClass (*windowClass)();
} TABLE[] = {
@rows@};

} // namespace

std::optional<WindowClass> findWindowClass(std::string_view modulePath) {
    const auto* const found =
        std::ranges::find(TABLE, modulePath, [](const auto& row) { return row.modulePath; });
    return found == std::end(TABLE) ? std::nullopt : std::optional(found->windowClass());
}
]])
