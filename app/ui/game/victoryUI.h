// Shown after a won level: the stars, a word of praise, and the buttons to go on. The player has already
// received the rewards (levelResult.h).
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
    // In the first levels, when nobody taps for a while, a rabbit comes and presses the button.
    void goOnAlone();

    GameArgsPtr args; // the record of the level below, with its victory
    Role role = Role::BACK;
    Node* panel = nullptr;
    Button* getReward = nullptr;
    Button* btnClose = nullptr;
    bool isGetting = false; // a button was pressed, and all others are ignored
};
