// Asks friends for energy: those whom the player chooses of the ones that may be asked now.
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

private:
    void ask();

    const Arguments arguments;
    std::optional<PlayerChoice> players;
};

// For a button that leads there: the server knows who can be asked now. Whoever has no such friend comes to
// where there are some. The button rests until the player is back.
void askFriendsForStrength(Life& life, Control& button, const std::function<void()>& onNoNetwork = {});
