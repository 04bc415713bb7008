/*
 * Shows a copy of the running gift's offer, taken at construction, and asks pushGiftHelper again
 * on each tick whether that gift still runs. The window ends in one of two ways. A purchase
 * arrives as an event and closes it, and extra steps are also announced to the running level. The
 * close button or the end of the gift goes through onGiftUIFinish, which dispatches the event that
 * lets the player go on with losing the level or lacking energy.
 */
#include "app/ui/pushGift/activeGiftUI.h"

#include "app/attempt/runningLevel.h"
#include "app/config/itemConfig.h"
#include "app/models/offers/pushGiftHelper.h"
#include "app/ui/pushGift/giftOffer.h"
#include "app/utils/commonUtil.h"
#include "engine/layout/clipPlayer.h"
#include "engine/text/label.h"

ActiveGiftUI::ActiveGiftUI(const Arguments& usedArguments)
    : arguments(usedArguments),
      offer([this] {
          // Null when no gift of this type is running. The empty offer then only keeps the
          // constructor working, since the first countDown ends the window.
          const PushGift* const gift = pushGiftHelper().getPushGiftInfo(arguments.type);
          return gift ? gift->offer : SellConfig();
      }()) {}

void ActiveGiftUI::onCreated() {
    const bool isForSteps = arguments.type == PushGiftType::MORESTEPS_GIFT;
    reportShowing(offer, arguments.isAutoShow);
    pairClickEvent(child("close"), [this] { onGiftUIFinish(); });
    pairClickEvent(child("buy"), [this] { sale.buy(child("buy"), offer); });
    showGift(child<Node>("contentBg"), offer.award, view());
    child<Label>("title").setText(getStr(isForSteps ? "gift_steps_title" : "gift_energy_title"));
    child<Label>("text").setText(getStr(isForSteps ? "gift_steps_text" : "gift_energy_text"));
    showPrice(child("buy"), offer, arguments.isAutoShow);
    life.on(eventType::pushgift_buysucc_handle, [this] { onBought(); });
    countDown();
    countingDown = life.createTimer(0, [this](double) { countDown(); });
}

void ActiveGiftUI::countDown() {
    if (const PushGift* const gift = pushGiftHelper().getPushGiftInfo(arguments.type))
        child<Label>("time").setText(getCountDownStr(gift->time.left()));
    else
        onGiftUIFinish();
}

void ActiveGiftUI::onBought() {
    if (!pushGiftHelper().isGiftBought)
        return; // the player bought the privilege pack, which doesn't end this offer
    // Null outside a level. Then, or for an energy gift, the window just closes.
    RunningLevel* const level = runningLevel();
    if (level && arguments.type == PushGiftType::MORESTEPS_GIFT)
        level->decide("event_use_moresteps", itemConfig().idEnum("jia5Bu"));
    close();
}

void ActiveGiftUI::onGiftUIFinish() {
    // A further tick would find the gift gone and dispatch the event a second time.
    countingDown.stop();
    close();
    eventBus().dispatch(arguments.type == PushGiftType::MORESTEPS_GIFT
                            ? eventType::game_lose_handle
                            : eventType::notenough_strength_handle);
}
