/*
 * Marks the chosen picture and keeps the choice in the window until the player confirms it. Only
 * "ok" writes it to the player's record and announces the change.
 */
#include "app/ui/setting/changeNameUI.h"

#include "app/models/account/playerInfo.h"
#include "app/ui/ranking.h"
#include "engine/controls/image.h"

#include <string>

void ChangeNameUI::onCreated() {
    // Starts with the present picture, so that "ok" without a choice leaves it as it is.
    choose(playerInfo().record.headImage);
    for (int head = 1; head <= HEADS; ++head)
        pairClickEvent(part<Image>(child<Node>("headimg" + std::to_string(head)), "1"),
                       [this, head] { choose(head); });
    pairClickEvent(child("closeBtn"), [this] { close(); });
    pairClickEvent(child("ok"), [this] {
        playerInfo().record.headImage = chosen;
        eventBus().dispatch(eventType::player_info_changed);
        close();
    });
}

void ChangeNameUI::choose(int head) {
    chosen = head;
    for (int each = 1; each <= HEADS; ++each)
        part(child<Node>("headimg" + std::to_string(each)), "choosen").setVisible(each == chosen);
}
