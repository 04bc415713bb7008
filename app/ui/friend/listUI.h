// Lists the player's friends without buttons to their cities.
#pragma once

#include "app/models/friends/friendHelper.h"
#include "app/screens/uiBase.h"
#include "app/ui/rowList.h"

#include <optional>

// Shows the friend list and rebuilds it when the friends have changed.
class ListUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.friend.listUI";
    static constexpr auto assetName = "ui/Friends/friensui_main.csb";

    void onCreated() override;
    void refresh() override;

private:
    void fill();

    // The list behind the current rows: refresh compares with it, and row indexes point into it.
    std::vector<FriendRecord> friends;
    std::optional<RowList> rows;
};
