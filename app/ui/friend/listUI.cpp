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
    const auto whenBack = [this] { return PushOptions{.returnHandler = life.whileOpen([this] { fill(); })}; };
    pairClickEvent(child("add"), [whenBack] { uiManager().pushUi<AddUI>({}, whenBack()); });
    pairClickEvent(child("del"), [whenBack] { uiManager().pushUi<DeleteUI>({}, whenBack()); });
    rows.emplace(life, child<ScrollView>("scrollView"));
    fill();
}

void ListUI::fill() {
    const std::vector<FriendRecord> friends = friendHelper().getSortedFriendList();
    const Node& form = child("friend");
    rows->fill(friends.size(), {.cell = form.size(), .space = 9}, [&form, friends](size_t index) {
        const FriendRecord& player = friends[index];
        const NodePtr row = form.copy();
        row->setVisible(true);
        showPlayer(*row, player.headImage, player.nickname);
        auto& stage = part<Label>(*row, "stage");
        stage.setText(languageConfig().getString("friend_ui_tips_1", player.maxPassedLevelId));
        stage.setVisible(player.isTwoWayFriend);
        return row;
    });
}
