/*
 * Helpers with which the gift windows show a price, report an offer and lay out the awards.
 * showGift centres the icons and gives each one a touch handler, which opens a tip on press and
 * closes it on release. The tips are children of the window and are found again by name, so no
 * state is kept here.
 */
#include "app/ui/pushGift/giftOffer.h"

#include "app/models/reports/buyStat.h"
#include "app/ui/buy/windowSale.h"
#include "app/ui/city/awardRow.h"
#include "app/ui/commonUI.h"
#include "engine/controls/panel.h"
#include "engine/layout/part.h"
#include "engine/stage/scene.h"
#include "engine/text/label.h"

#include <algorithm>
#include <string>

namespace {

constexpr double GROWING = 0.25, STAYING = 1; // seconds
constexpr Vec2 ABOVE{0, 172};
constexpr double MARGIN = 206; // half the width of a tip, and some space

void openTip(const Control& icon, int itemId, Node& window) {
    // The icon's name makes the tip's name unique in the window: icon "2" owns "tip2". A tip that
    // is still closing is found by it and used again.
    const std::string name = "tip" + icon.name;
    Node* tip = window.child(name);
    if (!tip) {
        tip = window.add(createItemTip(itemId), 1);
        tip->name = name;
        const Vec2 place = window.pointFromWorld(icon.worldPosition()) + ABOVE;
        // Keeps the tip within the sides of the scene: above an icon at x = 100 its centre goes to
        // 206.
        tip->setPosition({std::clamp(place.x, MARGIN, Scene::SIZE.width - MARGIN), place.y});
        tip->setScale(0);
    }
    // Ends a closing sequence that may still run; its removeSelf would otherwise take the tip away
    // under the player's finger.
    tip->stopActions();
    tip->run(scaleTo(GROWING, 1));
}

void closeTip(const Control& icon, Node& window) {
    if (Node* const tip = window.child("tip" + icon.name))
        tip->run(sequence(delay(STAYING), scaleTo(GROWING, 0), removeSelf()));
}

} // namespace

void showPrice(Control& payButton, const SellConfig& offer, bool isAutoShow) {
    const std::string price = shownPrice(offer);
    part<Label>(payButton, "offer/price").setText(price);
    if (isAutoShow)
        payButton.letRead(price);
    part(payButton, "offer/currency").setVisible(!offer.isForMoney());
}

void reportShowing(const SellConfig& offer, bool isAutoShow) {
    const BuyRecord shown{.storeType = offer.storeType,
                          .itemId = offer.itemId,
                          .discount = offer.discount,
                          .buyType = offer.buyType,
                          .totalPrice = offer.realPrice,
                          .realPrice = offer.realPrice};
    isAutoShow ? buyStat().autoShow(shown) : buyStat().manualShow(shown);
}

void showGift(Node& row, const std::vector<AwardItem>& awards, Node& window) {
    showAwards(row, awards);
    const size_t places = row.children().size(), shown = std::min(awards.size(), places);
    // The parts count from 1, so placeOf(0) below would ask for a part that isn't meant to exist.
    if (shown == 0)
        return;
    const auto placeOf = [&](size_t number) -> Panel& { return part<Panel>(row, std::to_string(number)); };
    // The room left by the hidden parts, half of which goes to the left side. With parts at x =
    // 50, 150, 250 and 350 and two awards it is 350 - 150 = 200, so the icons move by 100 to 150
    // and 250. The shift adds to the present position, so call this once per layout.
    const double free = placeOf(places).position().x - placeOf(shown).position().x;
    for (size_t i = 1; i <= shown; ++i) {
        Panel& icon = placeOf(i);
        icon.setPosition(icon.position() + Vec2{free / 2, 0});
        // Holds the icon and the window by reference, so both must outlive the handler; the item's
        // id is copied.
        icon.setTouchHandler([&icon, &window, itemId = awards[i - 1].itemId](TouchPhase phase, const Touch&) {
            if (phase == TouchPhase::BEGAN)
                openTip(icon, itemId, window);
            else if (phase != TouchPhase::MOVED)
                closeTip(icon, window);
        });
    }
}
