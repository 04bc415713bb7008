// Lets the player choose up to three friends as helpers for an infinite run. Each one adds to its score.
#pragma once

#include "app/screens/uiBase.h"
#include "app/ui/infiniteMode/voyageHelpers.h"

class ChooseHelperUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.infiniteMode.chooseHelperUI";
    static constexpr auto assetName = "ui/infiniteMode/infiniteMode_help.csb";
    static constexpr Transition transition = Transition::CLIPS;
    struct Arguments {
        VoyageHelpersPtr helpers = std::make_shared<VoyageHelpers>();
        std::function<void()> updateFriendsChosen; // called when the player has confirmed a choice
    };

    explicit ChooseHelperUI(const Arguments& usedArguments) : arguments(usedArguments) {}
    void onCreated() override;

private:
    void showFriends();
    void choose(int64_t accountId, class TickBox& box);
    void confirm();
    void offerFriends();
    void askAgain();

    const Arguments arguments;
    std::map<int64_t, bool> friendsChosen; // by account id, whether the friend is ticked now
};
