#include "app/ui/newbieGift/giftBox.h"

#include "app/config/itemConfig.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "engine/layout/clipPlayer.h"

#include <utility>

std::vector<AwardItem> shownFirstGift() {
    std::vector<AwardItem> gifts = giftAwards("newbieFirstGift");
    // The energy stands second, or alone when an update has left the gift empty.
    gifts.insert(gifts.empty() ? gifts.end() : gifts.begin() + 1, {itemConfig().idEnum("unlimitStreng"), 1});
    return gifts;
}

void openGiftBox(Node& window, std::string_view layout, bool& wasOpened) {
    const auto goOn = [&window, layout] { ClipPlayer(window, layout).loop("openLoop"); };
    if (std::exchange(wasOpened, true))
        goOn();
    else
        ClipPlayer(window, layout).play("boxOpen", goOn);
}
