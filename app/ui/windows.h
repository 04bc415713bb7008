// The window classes: what the manager has to know of each, and the table of those that are opened by the
// text of their module path.
#pragma once

#include "app/ui/uiBase.h"

#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>

struct WindowClass {
    std::string_view modulePath;
    std::string_view assetName; // the layout
    std::function<std::unique_ptr<UiBase>()> make;

    template <typename Window>
    static WindowClass of(const typename Window::Arguments& arguments = {}) {
        return {Window::modulePath, Window::assetName,
                [arguments]() -> std::unique_ptr<UiBase> {
                    if constexpr (std::is_constructible_v<Window, const typename Window::Arguments&>)
                        return std::make_unique<Window>(arguments);
                    else
                        return std::make_unique<Window>();
                }};
    }
};

// An unknown module path is a broken promise in the code.
WindowClass findWindowClass(std::string_view modulePath);

// Shows the banner advertisement while it is open.
bool showsBanner(std::string_view modulePath);
