#include "app/ui/newbieGift/firstNewbieGiftUI.h"

#include "app/boot/gameMode.h"
#include "app/models/reports/newPlayerLogger.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/ui/city/awardRow.h"
#include "app/ui/newbieGift/claimNewbieGift.h"
#include "app/ui/newbieGift/giftBox.h"
#include "app/ui/newbieGift/secondNewbieGiftUI.h"
#include "app/ui/pushGift/giftOffer.h"
#include "app/utils/commonUtil.h"
#include "engine/engine.h"

void FirstNewbieGiftUI::onCreated() {
    showGift(child<Node>("items"), shownFirstGift(), view());
    openGiftBox(view(), assetName, gameMode().isFirstGiftOpened);
    pairClickEvent(child("btnClose"), [this] {
        close();
        newPlayerLogger().logByName("close_first_newbie_gift");
    });
    pairClickEvent(child("btnGet"), [this] { claim(); });
}

void FirstNewbieGiftUI::claim() {
    claimFirstNewbieGift(life, child("btnGet"), [this](ErrorCode code) {
        if (code == ErrorCode::SUCCESS)
            leadOn();
        else if (code == ErrorCode::ALREADY_RECEIVED)
            showTextTip(getStr("newbie_gift_tips_1"), life.whileOpen([this] { close(); }));
    });
}

void FirstNewbieGiftUI::leadOn() {
    constexpr double SHOW = 2; // seconds
    for (const auto* button : {"btnClose", "btnGet"})
        child(button).setEnabled(false);
    flyAwards(child<Node>("items"), shownFirstGift(), [] {});
    life.delayCall(SHOW, [untouched = engine().touches.block()] {
        uiManager().pushUi<SecondNewbieGiftUI>({}, {.hideOld = true});
        newPlayerLogger().logByName("get_first_newbie_gift");
    });
}
