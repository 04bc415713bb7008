/*
 * Finds the window class for a module path and tells which windows show the banner. Both lookups
 * scan small constant tables.
 */
#include "app/ui/windows.h"

#include "app/ui/panels/exitGameUI.h"
#include "app/ui/update/updateUI.h"

#include <algorithm>
#include <string>

namespace {

struct Row {
    std::string_view modulePath;
    WindowClass (*windowClass)();
};

// A WindowClass holds a std::function and can't be a constant, so the row keeps a lambda that
// makes one on each lookup. It passes no arguments: UpdateUI opened by its path has `canUpdate`
// false and offers the gift.
template <typename Window>
constexpr Row row{Window::modulePath, [] { return WindowClass::of<Window>(); }};

constexpr Row TABLE[] = {
    row<ExitGameUI>,
    row<UpdateUI>,
};

} // namespace

WindowClass findWindowClass(std::string_view modulePath) {
    const auto* const found = std::ranges::find(TABLE, modulePath, &Row::modulePath);
    require(found != std::end(TABLE), "There is no window class " + std::string(modulePath));
    return found->windowClass();
}

bool showsBanner(std::string_view modulePath) {
    constexpr std::string_view BANNER_LIST[] = {
        "app.ui.city.buildUI",      "app.ui.signIn.signInUI",        "app.ui.panels.silverHelperUI",
        "app.ui.panels.bagUI",      "app.ui.strength.buyStrengthUI", "app.ui.buy.shopUI",
        "app.ui.setting.settingUI", "app.ui.friend.friendUI",        "app.ui.mail.mailUI",
    };
    return std::ranges::count(BANNER_LIST, modulePath) > 0;
}
