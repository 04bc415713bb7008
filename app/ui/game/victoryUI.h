// A won level: its stars, a word of praise, and the way on. What the level has earned is the player's already
// (levelResult.h).
#pragma once

#include "app/attempt/gameArgs.h"
#include "app/screens/uiBase.h"

class Button;

class VictoryUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.game.victoryUI";
    static constexpr auto assetName = "ui/victory/victoryUI.csb";
    static constexpr Transition transition = Transition::VICTORY;

    void onCreated() override;

private:
    // What the main button does.
    enum class Role { BACK, AGAIN, NEXT };
    Role chooseRole() const;

    void addEffects();
    void addWenZi();
    void showButtons();
    void onClickGetReward();
    void gotoNextLevel();
    void goBack();
    // Once nobody has tapped for long, on the first levels: a rabbit comes and presses the button.
    void goOnAlone();

    GameArgsPtr args; // of the level below, with the exit record of a victory
    Role role = Role::BACK;
    Node* panel = nullptr;
    Button* getReward = nullptr;
    Button* btnClose = nullptr;
    bool isGetting = false; // a button has acted
};
