/*
 * Lists the friends from a stored copy of the sorted list, and leads to the windows that add and
 * remove friends. A refresh rebuilds the rows when the current list differs from the copy.
 */
#include "app/ui/friend/listUI.h"

#include "app/language/languageConfig.h"
#include "app/screens/uiManager.h"
#include "app/ui/friend/addUI.h"
#include "app/ui/friend/deleteUI.h"
#include "app/ui/friend/playerRows.h"
#include "engine/controls/scrollView.h"
#include "engine/text/label.h"

void ListUI::onCreated() {
    pairClickEvent(child("closeBtn"), [this] { close(); });
    pairClickEvent(child("add"), [] { uiManager().pushUi<AddUI>(); });
    pairClickEvent(child("del"), [] { uiManager().pushUi<DeleteUI>(); });
    rows.emplace(child<ScrollView>("scrollView"));
    fill();
}

void ListUI::refresh() {
    if (friendHelper().getSortedFriendList() != friends)
        fill();
}

void ListUI::fill() {
    friends = friendHelper().getSortedFriendList();
    const Node& form = child("friend");
    // The row maker reads friends by index, so the new list has to be stored before this call.
    rows->fill(friends.size(), {.cell = form.size(), .space = 9}, [this, &form](size_t index) {
        const FriendRecord& player = friends[index];
        const NodePtr row = form.copy();
        row->setVisible(true);
        showPlayer(*row, player.headImage, player.nickname);
        auto& stage = part<Label>(*row, "stage");
        stage.setText(languageConfig().getString("friend_ui_tips_1", player.maxPassedLevelId));
        // The stage is filled in either way but hidden unless the friendship is two-way.
        stage.setVisible(player.isTwoWayFriend);
        return row;
    });
}
