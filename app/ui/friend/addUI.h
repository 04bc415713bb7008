// Adds friends: players that the server recommends, or the player with a certain number.
#pragma once

#include "app/screens/uiBase.h"
#include "app/ui/friend/playerRows.h"

#include <optional>
#include <set>

namespace clientToServerMsg {
class RecommendFriendResponse;
}

class AddUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.friend.addUI";
    static constexpr auto assetName = "ui/Friends/friensui_add.csb";

    void onCreated() override;
    void refresh() override { players->refresh(); }

private:
    void showTab(bool isSeeking);
    void askForPlayers();
    void showPlayers(const clientToServerMsg::RecommendFriendResponse& reply);
    void addChosen();

    std::optional<PlayerChoice> players;
    std::set<int64_t> asked; // which of the shown players were asked
};
