/*
 * Lists the friends with none ticked and sends the ticked ones to the server for removal. The
 * first showing and a successful removal go through fill, which clears the ticks; refresh goes
 * through update, which keeps them.
 */
#include "app/ui/friend/deleteUI.h"

#include "app/language/languageConfig.h"
#include "app/network/rpcService.h"
#include "engine/controls/scrollView.h"
#include "engine/engine.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"

#include <algorithm>

using namespace clientToServerMsg;

namespace {

constexpr int64_t DAY = 86400; // seconds

// Counts full days: 200000 seconds ago gives 2. A time ahead of this clock counts as 0 days, not
// as a negative number.
int daysSince(int64_t time) {
    return static_cast<int>(std::max<int64_t>(engine().clock->seconds() - time, 0) / DAY);
}

void showFriend(Node& row, const FriendRecord& player) {
    auto& stage = part<Label>(row, "stage");
    stage.setText(languageConfig().getString("delete_ui_tips_1", player.maxPassedLevelId));
    auto& stars = part<Label>(row, "stars");
    stars.setText(std::to_string(player.totalStar));
    // Stage and stars are shown for two-way friends only. Rows are drawn again later, so both
    // states are set.
    for (Node* const known : {static_cast<Node*>(&stage), static_cast<Node*>(&stars)})
        known->setVisible(player.isTwoWayFriend);
    part<Label>(row, "time")
        .setText(languageConfig().getString("delete_ui_tips_2", daysSince(player.lastLoginTime)));
}

} // namespace

void DeleteUI::onCreated() {
    pairClickEvent(child("closeBtn"), [this] { close(); });
    pairClickEvent(child("ok"), [this] { removeChosen(); });
    const Node& row = child("friend");
    players.emplace(child<ScrollView>("scrollView"), row, RowForm{.cell = row.size(), .space = 9},
                    showFriend);
    fill();
}

void DeleteUI::fill() {
    players->fill(friendHelper().getSortedFriendList(), false);
    showWhetherEmpty();
}

void DeleteUI::refresh() {
    players->update(friendHelper().getSortedFriendList(), false);
    showWhetherEmpty();
}

void DeleteUI::showWhetherEmpty() {
    child<Node>("nobody").setVisible(players->isEmpty());
    child("ok").setVisible(!players->isEmpty());
}

// With nothing ticked, no request is sent. The list is filled again after SUCCESS only, so a
// failed removal leaves the ticks for another try.
void DeleteUI::removeChosen() {
    RemoveFriendRequest request;
    for (const int64_t accountId : players->chosen())
        request.add_accountids(accountId);
    if (request.accountids_size() > 0)
        life.act(child("ok"), rpc::removeFriendRequest, request, [this](const PlainResponse& reply) {
            if (errorCodeOf(reply) == ErrorCode::SUCCESS)
                fill();
        });
}
