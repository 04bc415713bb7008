// Offers and gifts. The packs are from the store, and are chosen as the servers do it.
#include "app/config/itemConfig.h"
#include "app/models/offers/activitysHelper.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "app/models/offers/pushGiftHelper.h"
#include "app/screens/uiManager.h"
#include "app/ui/activities/secondDayGiftUI.h"
#include "app/ui/newbieGift/firstNewbieGiftUI.h"
#include "app/ui/newbieGift/newbieGiftUI.h"
#include "app/ui/newbieGift/secondNewbieGiftUI.h"
#include "app/ui/pushGift/activeGiftUI.h"
#include "app/ui/pushGift/pushPrivateGiftUI.h"
#include "app/ui/pushGift/saleGiftUI.h"
#include "tools/windowStates/windowStates.h"

namespace {

// Seconds in a day. Offers get DAY - 1, that is 86'399, one second less than a full day.
constexpr int DAY = 86'400;

// Looks the pack up among the push gifts of the store and keeps it under its type, replacing an
// earlier gift of that type. If the store has no such row, nothing is kept and the callers still
// push their window.
void offer(PushGiftType type, std::string_view pack) {
    if (const SellConfig* const row =
            shopHelper().getSellConfig(itemConfig().idEnum(pack), StoreType::PUSH_GIFT))
        pushGiftHelper().gifts.insert_or_assign(type, PushGift{*row, OfferTime(DAY - 1)});
}

std::function<void()> privateGift(std::string_view pack) {
    return [=] {
        offer(PushGiftType::PRIVATE_GIFT, pack);
        uiManager().pushUi<PushPrivateGiftUI>();
    };
}

// The same type is the key of the stored gift and the argument of the window, so that the window
// can find the gift that was just offered.
std::function<void()> activeGift(PushGiftType type, std::string_view pack) {
    return [=] {
        offer(type, pack);
        uiManager().pushUi<ActiveGiftUI>({.type = type});
    };
}

// Replaces the whole activity, so the time and the paid flag of an earlier state do not linger.
std::function<void()> secondDay(bool isPaid) {
    return [=] {
        activitysHelper().activity = {OfferTime(DAY - 1), isPaid};
        uiManager().pushUi<SecondDayGiftUI>();
    };
}

} // namespace

WindowStates privateGiftStates() {
    return {{"for money", privateGift("jia5bulibao12")},
            {"one thing", privateGift("jinYeZilibao6")},
            {"for gold", privateGift("tequanlibaoA")}};
}

WindowStates activeGiftStates() {
    return {{"energy", activeGift(PushGiftType::STRONGTH_GIFT, "tililibao1")},
            {"steps", activeGift(PushGiftType::MORESTEPS_GIFT, "jia5bulibao1")}};
}

WindowStates saleGiftStates() {
    return {{"", [] { uiManager().pushUi<SaleGiftUI>(); }}};
}

WindowStates secondDayGiftStates() {
    return {{"nothing bought yet", secondDay(false)}, {"bought", secondDay(true)}};
}

WindowStates newbieGiftStates() {
    return {{"", [] { uiManager().pushUi<NewbieGiftUI>(); }}};
}

WindowStates firstNewbieGiftStates() {
    return {{"", [] { uiManager().pushUi<FirstNewbieGiftUI>(); }}};
}

WindowStates secondNewbieGiftStates() {
    // The first state sets the gift info before it pushes the window; the second pushes it with
    // the info as it stands.
    return {{"still to wait",
             [] {
                 newbieGiftHelper::initNewbieGiftInfo({.isGetFirst = true, .remainSecondTime = DAY - 1});
                 uiManager().pushUi<SecondNewbieGiftUI>();
             }},
            {"ready", [] { uiManager().pushUi<SecondNewbieGiftUI>(); }}};
}
