#include "app/ui/newbieGift/newbieGiftUI.h"

#include "app/models/reports/newPlayerLogger.h"
#include "app/screens/utils.h"
#include "app/ui/city/awardRow.h"
#include "app/ui/newbieGift/claimNewbieGift.h"
#include "app/ui/newbieGift/giftBox.h"
#include "app/utils/commonUtil.h"
#include "engine/engine.h"

void NewbieGiftUI::onCreated() {
    showAwards(child<Node>("itembox"), shownFirstGift());
    for (const auto* button : {"closeBtn", "okBtn"})
        pairClickEvent(child(button), [this] { claim(); });
}

void NewbieGiftUI::claim() {
    for (const auto* button : {"closeBtn", "okBtn"}) // all answers close the window
        child(button).setEnabled(false);
    claimFirstNewbieGift(life, child("okBtn"), [this](ErrorCode code) {
        if (code == ErrorCode::SUCCESS)
            flyGifts();
        else if (code == ErrorCode::ALREADY_RECEIVED)
            showTextTip(getStr("newbie_gift_tips_1"), life.whileOpen([this] { close(); }));
        else
            close();
    });
}

void NewbieGiftUI::flyGifts() {
    constexpr double SHOW = 2; // seconds
    flyAwards(child<Node>("itembox"), shownFirstGift(), [] {});
    life.delayCall(SHOW, [this, untouched = engine().touches.block()] {
        close();
        newPlayerLogger().logByName("get_first_newbie_gift");
    });
}
