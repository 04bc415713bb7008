// One window: a dialog or panel above the current scene. A window class derives from this, names its module
// path and its layout, and lives until it has closed. All that it started ends with it.
//
//     // Asks before the app quits.
//     class ExitGameUI final : public UiBase {
//     public:
//         static constexpr auto modulePath = "app.ui.panels.exitGameUI";
//         static constexpr auto assetName = "ui/mainUi/mainUi_exitGame.csb";
//
//         void onCreated() override;
//     };
//     uiManager().pushUi<ExitGameUI>();
//
// A window that takes arguments has a plain record `Arguments` and a constructor for it. The module path is
// the place of its header: that is how the build finds the class for those who open windows by a text.
#pragma once

#include "app/screens/life.h"
#include "app/screens/transitions.h"
#include "engine/controls/panel.h"
#include "engine/layout/part.h"

#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

class UiBase {
public:
    struct Arguments {};
    // A class with other ways says so by a member of its own.
    static constexpr Transition transition = Transition::POP;
    static constexpr bool showsBanner = false; // the advertisement below it, while it is open

    UiBase() = default;
    virtual ~UiBase() = default;
    UiBase(const UiBase&) = delete;

    // The moments of its life, in their order. The manager calls them.
    virtual void onCreated() {}   // the layout is there, but not on the stage yet
    virtual void onAdded() {}     // it has come in
    virtual void onRemoved() {}   // it begins to go: its buttons do nothing any more
    virtual void onDestroyed() {} // it has gone

    // Closes this window, wherever it stands on the stack; once, however often it is called.
    // `afterReturnHandler` comes last, behind the handler of whoever opened it.
    void close(std::function<void()> afterReturnHandler = {});

    Node& view() const { return *layout; }
    void setVisible(bool isShown) { layout->setVisible(isShown); }
    bool isDestroyed() const { return destroyed; } // from `onRemoved` on

protected:
    // The part of that name, however deep it lies: the one nearest to the root. A plain part stands in for
    // one that the layout lacks.
    template <typename Part = Control>
    Part& child(std::string_view name) const {
        if (auto* found = dynamic_cast<Part*>(getChildByName(name)))
            return *found;
        return part<std::conditional_t<std::is_same_v<Part, Control>, Panel, Part>>(*layout, name);
    }
    Node* getChildByName(std::string_view name) const; // or null

    // The button always clicks; `handler` isn't called any more once the window has begun to close.
    void pairClickEvent(Control& control, std::function<void()> handler);
    // Of several tabs, the open one can't be tapped. With `isEnabled` off it is the only one that can.
    static void justEnableOthers(const std::vector<Control*>& controls, const Control& theOne,
                                 bool isEnabled = true);

    Life life{"，但窗口已经关闭"};

private:
    friend class UiManager;
    void create(NodePtr view);
    void remove();
    void destroy();

    NodePtr layout;
    std::vector<std::weak_ptr<Node>> clickable; // with a click handler of this window
    bool destroyed = false;
};
