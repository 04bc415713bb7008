#include "app/ui/newbieGift/secondNewbieGiftUI.h"

#include "app/boot/gameMode.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "app/models/reports/newPlayerLogger.h"
#include "app/screens/utils.h"
#include "app/ui/city/awardRow.h"
#include "app/ui/newbieGift/claimNewbieGift.h"
#include "app/ui/newbieGift/giftBox.h"
#include "app/ui/pushGift/giftOffer.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"

void SecondNewbieGiftUI::onCreated() {
    showGift(child<Node>("items"), giftAwards("newbieSecondGift"), view());
    openGiftBox(view(), assetName, gameMode().isSecondGiftOpened);
    pairClickEvent(child("btnClose"), [this] {
        close();
        newPlayerLogger().logByName("close_second_newbie_gift");
    });
    for (const auto* button : {"btnGet", "wait"})
        pairClickEvent(child(button), [this] { claim(); });
    countingDown = life.createTimer(0, [this](double) { countDown(); });
    countDown();
}

void SecondNewbieGiftUI::countDown() {
    const int left = newbieGiftHelper::getSecondNewbieGiftRemainTime();
    child("btnGet").setVisible(left == 0);
    child("wait").setVisible(left > 0);
    child<Button>("wait").setTitle(getCountDownStr(left));
    if (left == 0)
        countingDown.stop();
}

void SecondNewbieGiftUI::claim() {
    if (newbieGiftHelper::getSecondNewbieGiftRemainTime() > 0)
        return showTextTip(getStr("newbie_gift_tips_2"));
    claimSecondNewbieGift(life, child("btnGet"), [this](ErrorCode code) {
        switch (code) {
        case ErrorCode::SUCCESS:
            for (const auto* button : {"btnClose", "btnGet"})
                child(button).setEnabled(false);
            return flyAwards(child<Node>("items"), giftAwards("newbieSecondGift"),
                             life.whileOpen([this] { close(); }));
        case ErrorCode::IO_ERROR:
            return showTextTip(getStr("noNetwork"));
        case ErrorCode::ALREADY_RECEIVED:
            return showTextTip(getStr("newbie_gift_tips_3"), life.whileOpen([this] { close(); }));
        default:
            return; // the player can try again or close the window
        }
    });
}
