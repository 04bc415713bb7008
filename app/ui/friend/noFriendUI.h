// Explains why the list of friends is empty, and leads to new ones. No screen opens this window yet.
#pragma once

#include "app/screens/uiManager.h"
#include "app/ui/friend/addUI.h"
#include "engine/text/label.h"

class NoFriendUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.friend.noFriendUI";
    static constexpr auto assetName = "ui/Friends/friensui_tip.csb";
    struct Arguments {
        std::string tip;
    };

    explicit NoFriendUI(const Arguments& arguments) : tip(arguments.tip) {}

    void onCreated() override {
        child<Label>("tip").setText(tip);
        pairClickEvent(child("closeBtn"), [this] { close(); });
        pairClickEvent(child("ok"), [] { uiManager().pushUi<AddUI>(); });
    }

private:
    const std::string tip;
};
