// The window classes: what the manager has to know of each, and how one is found by the text of its module
// path. The build finds them by itself: every header below app/ui whose class names a `modulePath`.
#pragma once

#include "app/screens/uiBase.h"

#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <type_traits>

struct WindowClass {
    std::string_view modulePath;
    std::string_view assetName; // the layout
    Transition transition;
    bool showsBanner;
    std::function<std::unique_ptr<UiBase>()> make;

    template <typename Window>
    static WindowClass of(const typename Window::Arguments& arguments = {}) {
        return {Window::modulePath, Window::assetName, Window::transition, Window::showsBanner,
                [arguments]() -> std::unique_ptr<UiBase> {
                    if constexpr (std::is_constructible_v<Window, const typename Window::Arguments&>)
                        return std::make_unique<Window>(arguments);
                    else
                        return std::make_unique<Window>();
                }};
    }
};

// Nothing when no class has that module path.
std::optional<WindowClass> findWindowClass(std::string_view modulePath);
