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
// A window that takes arguments has a plain struct `Arguments` and a constructor for it. The module path is
// the path of its header, since the build finds window classes by that.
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
    // A window class that differs from these two defaults declares a member of the same name.
    static constexpr Transition transition = Transition::POP;
    static constexpr bool showsBanner = false; // whether an advertisement is shown below the window

    UiBase() = default;
    virtual ~UiBase() = default;
    UiBase(const UiBase&) = delete;

    // Called by the manager, in this order.
    virtual void onCreated() {}   // the layout is loaded, but not on the stage yet
    virtual void onAdded() {}     // the window has appeared
    virtual void onRemoved() {}   // the window begins to close, and its buttons do nothing any more
    virtual void onDestroyed() {} // the window has disappeared

    // Called in the frame after prices, items, energy, friends, mail, tasks, houses or the day have changed,
    // or once a tap that is under way has ended. A window that shows any of them shows them anew, and keeps
    // what the player has chosen in it.
    virtual void refresh() {}

    // Whether the back key does nothing while this window is on top.
    virtual bool ignoresBackKey() const { return false; }

    // Closes this window, wherever it stands on the stack. Further calls do nothing. `afterReturnHandler` is
    // called last, after the `returnHandler` of whoever opened the window.
    void close(std::function<void()> afterReturnHandler = {});

    Node& view() const { return *layout; }
    void setVisible(bool isShown) { layout->setVisible(isShown); }
    bool isDestroyed() const { return destroyed; } // from `onRemoved` on

protected:
    // The part of the layout with that name. Among several, the one nearest to the root. When the layout
    // lacks it, a plain placeholder is returned.
    template <typename Part = Control>
    Part& child(std::string_view name) const {
        if (auto* found = dynamic_cast<Part*>(getChildByName(name)))
            return *found;
        return part<std::conditional_t<std::is_same_v<Part, Control>, Panel, Part>>(*layout, name);
    }
    Node* getChildByName(std::string_view name) const; // or null

    // Calls `handler` on each click until the window is told to close. The button clicks audibly in any case.
    void pairClickEvent(Control& control, std::function<void()> handler);
    // For tabs: `theOne` is open and can't be tapped, all others can. With `isEnabled` false it is the
    // reverse.
    static void justEnableOthers(const std::vector<Control*>& controls, const Control& theOne,
                                 bool isEnabled = true);

    Life life{"，但窗口已经关闭"};

private:
    friend class UiManager;
    void create(NodePtr view);
    void remove();
    void destroy();
    void endClicks();

    NodePtr layout;
    std::vector<std::weak_ptr<Node>> clickable; // controls to which this window gave a click handler
    bool destroyed = false;
};
