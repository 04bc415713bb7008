// Finds a friend by his number. No screen opens this window yet.
#pragma once

#include "app/screens/uiBase.h"
#include "app/ui/friend/addByNumber.h"
#include "engine/controls/textField.h"

class SearchUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.friend.searchUI";
    static constexpr auto assetName = "ui/Friends/friensui_seek.csb";

    void onCreated() override {
        pairClickEvent(child("closeBtn"), [this] { close(); });
        pairClickEvent(child("ok"),
                       [this] { addByNumber(life, child("ok"), child<TextField>("id").text()); });
    }
};
