/*
 * Lists the friends who can help, with a tick box for each, and collects the ticks in the window's
 * own friendsChosen. Only confirm() copies them into the shared VoyageHelpers and tells the
 * opener, so closing the window leaves the earlier choice as it was. The rows are built from the
 * shared record, and again after each successful answer from the server, which is asked when no
 * helper is known yet and on return from the window for adding friends.
 */
#include "app/ui/infiniteMode/chooseHelperUI.h"

#include "app/language/languageConfig.h"
#include "app/network/rpcService.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/ui/friend/addUI.h"
#include "app/ui/ranking.h"
#include "engine/controls/listView.h"
#include "engine/controls/tickBox.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"

#include <fmt/format.h>

#include <algorithm>

void ChooseHelperUI::onCreated() {
    showFriends();
    if (arguments.helpers->friendsCanHelp.empty()) // the harbour may still be waiting for its answer
        askAgain();
    pairClickEvent(child("btnAddFriend"), [this] { offerFriends(); });
    pairClickEvent(child("btnConfirm"), [this] { confirm(); });
    pairClickEvent(child("btnClose"), [this] { close(); });
}

void ChooseHelperUI::showFriends() {
    const std::map<int64_t, bool>& confirmed = arguments.helpers->friendsChosen;
    auto& list = child<ListView>("friends");
    // This method runs again after an answer, so the old rows must go first or each friend would
    // appear twice.
    list.content().removeChildren();
    int place = 0;
    for (const Helper& helper : arguments.helpers->friendsCanHelp) {
        const auto choice = confirmed.find(helper.accountId);
        // Until a choice has been confirmed, the first friends are ticked: of five, places 1 to 3
        // are and 4 and 5 aren't. Afterwards the confirmed choice counts, and a friend who isn't
        // in it, such as one added since, starts unticked.
        const bool isChosen = confirmed.empty() ? ++place <= VoyageHelpers::MAX_SELECTED_FRIENDS
                                                : choice != confirmed.end() && choice->second;
        friendsChosen[helper.accountId] = isChosen;

        const NodePtr item = engine().layouts.make("ui/infiniteMode/helpItem.csb");
        Node& row = part(*item, "row");
        item->setSize(row.size());
        part<Sprite>(row, "headImage").setPicture(headPicture(helper.headImage));
        setFittingText(part<Label>(row, "nickname"), helper.nickname);
        part<Label>(row, "percent").setText(fmt::format("{}%", helper.addition));
        auto& box = part<TickBox>(row, "select");
        box.setTicked(isChosen);
        // The id is copied because helper refers to an element of a vector that grows when an
        // answer brings more friends.
        pairClickEvent(box, [this, id = helper.accountId, &box] { choose(id, box); });
        list.content().add(item);
    }
    list.arrange();
    child<Node>("noFriends").setVisible(list.items().empty());
    child("btnConfirm").setVisible(!list.items().empty());
}

void ChooseHelperUI::choose(int64_t accountId, TickBox& box) {
    friendsChosen[accountId] = box.isTicked();
    const auto chosen =
        std::ranges::count_if(friendsChosen, [](const auto& choice) { return choice.second; });
    // The new tick is already counted here. With three friends ticked, a fourth makes 4, so it is
    // taken back in both the map and the box.
    if (chosen <= VoyageHelpers::MAX_SELECTED_FRIENDS)
        return;
    box.setTicked(friendsChosen[accountId] = false);
    showTextTip(languageConfig().getString("choose_helper_tips_1", VoyageHelpers::MAX_SELECTED_FRIENDS));
}

void ChooseHelperUI::confirm() {
    // Unticked friends are stored as false too. So the map isn't empty even when nobody was
    // chosen, and showFriends won't tick the first three again.
    for (const auto& [accountId, isChosen] : friendsChosen)
        arguments.helpers->friendsChosen[accountId] = isChosen;
    // Called after the record is filled, so that the opener finds the new choice in it.
    if (arguments.updateFriendsChosen)
        arguments.updateFriendsChosen();
    close();
}

void ChooseHelperUI::offerFriends() {
    uiManager().pushUi<AddUI>({}, {.returnHandler = life.whileOpen([this] { askAgain(); })});
}

// Asks the server again for possible helpers, since the player may have new friends.
void ChooseHelperUI::askAgain() {
    life.ask(rpc::infiniteModeRequest, plainRequest(),
             [this](const clientToServerMsg::InfiniteModeResponse& reply) {
                 if (errorCodeOf(reply) != ErrorCode::SUCCESS)
                     return;
                 arguments.helpers->add(reply);
                 showFriends();
             });
}
