// Shown after an infinite run: its score, what the helpers add, and the player's rank among friends.
#pragma once

#include "app/attempt/gameArgs.h"
#include "app/screens/uiBase.h"

namespace clientToServerMsg {
class InfiniteModeRankResponse;
}

class GameOverUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.infiniteMode.gameOverUI";
    static constexpr auto assetName = "ui/infiniteMode/infiniteMode_end.csb";
    static constexpr Transition transition = Transition::CLIPS;

    void onCreated() override;

private:
    void showScore(int bonus);
    void showNewRecord();
    void askForRank();
    void showRank(const clientToServerMsg::InfiniteModeRankResponse& reply);

    GameArgsPtr args; // the record of the run
};
