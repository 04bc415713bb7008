// Removes friends whom the player chooses from a list.
#pragma once

#include "app/screens/uiBase.h"
#include "app/ui/friend/playerRows.h"

#include <optional>

// Lets the player tick friends and removes them; filling, refreshing and removing all work on one
// PlayerChoice.
class DeleteUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.friend.deleteUI";
    static constexpr auto assetName = "ui/Friends/friensui_del.csb";

    void onCreated() override;
    void refresh() override;

private:
    void fill();
    void showWhetherEmpty();
    void removeChosen();

    // Empty until onCreated, so refresh must not run before it.
    std::optional<PlayerChoice> players;
};
