// The list of all window classes: what the manager must know of each, and how to find one by its module path.
// The build makes the list from every header below app/ui whose class has a `modulePath`.
#pragma once

#include "app/screens/uiBase.h"

#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <type_traits>

struct WindowClass {
    std::string_view modulePath;
    std::string_view assetName; // path of the layout
    Transition transition;
    bool showsBanner;
    std::function<std::unique_ptr<UiBase>()> make;

    template <typename Window>
    static WindowClass of(const typename Window::Arguments& arguments = {}) {
        return {Window::modulePath, Window::assetName, Window::transition, Window::showsBanner,
                [=]() -> std::unique_ptr<UiBase> {
                    if constexpr (std::is_constructible_v<Window, const typename Window::Arguments&>)
                        return std::make_unique<Window>(arguments);
                    else
                        return std::make_unique<Window>();
                }};
    }
};

// Empty when no class has that module path.
std::optional<WindowClass> findWindowClass(std::string_view modulePath);
