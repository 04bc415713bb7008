#include "app/ui/newbieGift/giftBox.h"

#include "engine/layout/clipPlayer.h"

#include <utility>

void openGiftBox(Node& window, std::string_view layout, bool& wasOpened) {
    const auto goOn = [&window, layout] { ClipPlayer(window, layout).loop("openLoop"); };
    if (std::exchange(wasOpened, true))
        goOn();
    else
        ClipPlayer(window, layout).play("boxOpen", goOn);
}
