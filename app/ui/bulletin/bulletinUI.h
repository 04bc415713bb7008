// Shows the notice for this version of the game. No screen opens this window yet.
#pragma once

#include "app/models/days/bulletinInfo.h"
#include "app/screens/uiBase.h"
#include "app/utils/commonUtil.h"
#include "engine/text/label.h"
#include "engine/text/readable.h"

class BulletinUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.bulletin.bulletinUI";
    static constexpr auto assetName = "ui/bulletinUI/bulletinUI.csb";

    void onCreated() override {
        child<Label>("text").setText(readable(bulletinInfo().getBulletin().value_or(getStr("noBulletin"))));
        pairClickEvent(child("close"), [this] {
            close();
            bulletinInfo().readBulletin();
        });
    }
};
