/*
 * Runs two tabs: one sends requests to the ticked players of a recommended list, the other to a
 * typed number. The list starts with askForPlayers, whose reply goes through showPlayers into the
 * PlayerChoice. That calls back here to draw a row, and the row reads asked, so asked has to
 * change before the rows are drawn again.
 */
#include "app/ui/friend/addUI.h"

#include "app/language/languageConfig.h"
#include "app/network/rpcService.h"
#include "app/screens/utils.h"
#include "app/ui/friend/addByNumber.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/scrollView.h"
#include "engine/controls/textField.h"
#include "engine/controls/tickBox.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"

using namespace clientToServerMsg;

void AddUI::onCreated() {
    pairClickEvent(child("closeBtn"), [this] { close(); });
    pairClickEvent(child("tittle_add"), [this] { showTab(false); });
    pairClickEvent(child("tittle_seek"), [this] { showTab(true); });
    pairClickEvent(child("refresh"), [this] { askForPlayers(); });
    pairClickEvent(child("add"), [this] { addChosen(); });
    Node& page = child<Node>("childBox_add");
    auto& all = part<TickBox>(page, "checkBox");
    pairClickEvent(all, [this, &all] { players->chooseAll(all.isTicked()); });
    pairClickEvent(child("seekBtn"),
                   [this] { addByNumber(life, child("seekBtn"), child<TextField>("textField").text()); });

    const Node& row = part(page, "friend");
    // The PlayerChoice is made here because it needs the scroll view and the row template from the
    // layout. It must exist before askForPlayers, whose reply fills it.
    players.emplace(
        child<ScrollView>("scrollView"), row, RowForm{.cell = row.size(), .space = 9},
        [this](Node& shown, const FriendRecord& player) {
            part<Label>(shown, "stage")
                .setText(languageConfig().getString("add_ui_tips_1", player.maxPassedLevelId));
            part<Label>(shown, "stars").setText(std::to_string(player.totalStar));
            const bool isFriend = friendHelper().isFriend(player.accountId);
            part(shown, "done").setVisible(isFriend);
            // Both conditions are read anew at each drawing, so a refresh is enough to show a
            // changed state.
            part<TickBox>(shown, "checkBox").setEnabled(!isFriend && !asked.contains(player.accountId));
        });
    players->setAllBox(all);
    showTab(false);
    askForPlayers();
}

void AddUI::showTab(bool isSeeking) {
    for (const auto& [tab, page, isShown] : {std::tuple("tittle_add", "childBox_add", !isSeeking),
                                             std::tuple("tittle_seek", "childBox_seek", isSeeking)}) {
        child<Node>(page).setVisible(isShown);
        child(tab).setEnabled(!isShown);
        part(child(tab), "text_on").setVisible(isShown);
        part(child(tab), "text_off").setVisible(!isShown);
    }
    child<TextField>("textField").stopWriting();
}

// Only IO_ERROR counts as having no network. The rows then stay as they are, so the message
// appears just when there were none before.
void AddUI::askForPlayers() {
    life.ask(rpc::recommendFriendRequest, plainRequest(), [this](const RecommendFriendResponse& reply) {
        const bool isOnline = errorCodeOf(reply) != ErrorCode::IO_ERROR;
        if (isOnline)
            showPlayers(reply);
        child<Label>("nobody").setText(getStr(isOnline ? "add_ui_nobody" : "noNetwork"));
        child<Label>("nobody").setVisible(players->isEmpty());
    });
}

void AddUI::showPlayers(const RecommendFriendResponse& reply) {
    // The old marks go first, because fill draws the new rows, and those read asked. The new
    // players all start ticked.
    asked.clear();
    players->fill(friendRecordsOf(reply.players()), true);
}

// Marks the chosen players as asked before the request leaves, so the rows show it at once; the
// reply takes the marks back on failure. Friends are marked too but left out of the request.
void AddUI::addChosen() {
    AddFriendRequest request;
    const std::vector<int64_t> chosen = players->chosen();
    for (const int64_t accountId : chosen) {
        asked.insert(accountId);
        if (!friendHelper().isFriend(accountId))
            request.add_accountids(accountId);
    }
    players->refresh();
    if (request.accountids_size() == 0)
        return;
    // The callback keeps its own list of the chosen ids, as the ticks may change before the reply
    // arrives.
    life.act(child("add"), rpc::addFriendRequest, request, [this, chosen](const AddFriendResponse& reply) {
        if (errorCodeOf(reply) == ErrorCode::FRIEND_EXCEED_LIMIT)
            showTextTip(getStr("add_friend_tips_1"));
        if (errorCodeOf(reply) != ErrorCode::SUCCESS) // nobody was asked, so the player may try again
            for (const int64_t accountId : chosen)
                asked.erase(accountId);
        players->refresh();
    });
}
