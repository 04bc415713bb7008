// Lists the player's friends and how far they are. Leads to their cities, and to the windows that add or
// remove friends.
#pragma once

#include "app/models/friends/friendHelper.h"
#include "app/screens/uiBase.h"
#include "app/ui/rowList.h"

#include <optional>

class FriendUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.friend.friendUI";
    static constexpr auto assetName = "ui/Friends/friensui_main_new.csb";
    static constexpr bool showsBanner = true;

    void onCreated() override;
    void refresh() override;

private:
    void fill();
    NodePtr makeRow(const FriendRecord& player);
    void visit(const FriendRecord& player, Control& button);

    std::vector<FriendRecord> friends;
    std::optional<RowList> rows;
};
