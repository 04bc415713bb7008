// Lets the player ask friends for energy. Only friends who can be asked now are listed.
#pragma once

#include "app/screens/uiBase.h"
#include "app/ui/friend/playerRows.h"

#include <optional>

class AskForStrengthUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.strength.askForStrengthUI";
    static constexpr auto assetName = "ui/receiveStrength/helpforstength.csb";
    struct Arguments {
        std::vector<int64_t> accountIds;
    };

    explicit AskForStrengthUI(Arguments usedArguments) : arguments(std::move(usedArguments)) {}
    void onCreated() override;
    void refresh() override { players->update(known(), true); }

private:
    void ask();
    std::vector<FriendRecord> known() const; // those of `accountIds` who are still friends

    const Arguments arguments;
    std::optional<PlayerChoice> players;
};

// For buttons that open this window: first asks the server which friends can be asked now. When there are
// none, opens the list of friends instead. The button is disabled until the player comes back.
void askFriendsForStrength(Life& life, Control& button, const std::function<void()>& onNoNetwork = {});
