// What a touch means at the moment: nothing, a tap on the board, or the aim of an item. The order of these
// states is in app/scenes/game/input/gameInputDefine.cpp.
#pragma once

#include "app/game/define/gridPos.h"
#include "app/scenes/game/input/boardTouch.h"
#include "app/scenes/game/play/gameItem.h"
#include "app/scenes/game/play/ui.h"
#include "app/scenes/game/states/fsmHelper.h"
#include "engine/stage/touch.h"

#include <optional>
#include <string_view>
#include <vector>

class Attempt;
class Control;
class GameScene;

class InputState : public FsmState<GameScene> {
protected:
    GameScene& scene() const { return context(); }
    Attempt& attempt() const;
    // Handles clicks until the state ends.
    void onClick(std::string_view button, std::function<void()> handler);

public:
    ~InputState() override;

private:
    std::vector<std::weak_ptr<Node>> buttons;
};

// Ignores touches while a clear plays. A tap right before its end counts for the next round.
class DisableInput final : public InputState {
public:
    ~DisableInput() override { listening.stop(); }

private:
    void enter(const std::any&) override;
    void keepTap(const Touch& touch);

    TouchListening listening;
};

class EnableInput final : public InputState {
    void enter(const std::any&) override;
    void tap(GridPos grid);

    std::optional<BoardTouch> touch;
};

class InputExit final : public InputState {};

// ---- Items: the player aims, and a second press on the item's slot is the way back ----

class ClickRearrange final : public InputState { // needs no aim
    void enter(const std::any&) override;
};

class AimState : public InputState {
public:
    ~AimState() override { listening.stop(); }

protected:
    void beginAim(ItemSlotIndex slot, std::string_view title, const std::vector<std::string_view>& hints);
    void listen();
    virtual void aim(GridPos grid) = 0; // never called for a hole
    // Ends this state and uses the item. Nothing is spent when the level can't use it now.
    void use(std::optional<ItemSlotIndex> slot, int sound, std::string_view event, std::any arguments);

    ShownNodes shown; // the mask and the texts
    std::optional<LiftedButton> lifted;

private:
    TouchListening listening;
};

class ClickHammer final : public AimState {
    void enter(const std::any&) override;
    void aim(GridPos grid) override;
};

class ClickColumnClear final : public AimState {
    void enter(const std::any&) override;
    void aim(GridPos grid) override;
};

class SwitchState : public AimState {
protected:
    void choose(GridPos grid); // chooses the first of the two cells
    void aimAtSecond(GridPos grid, std::optional<ItemSlotIndex> slot);

    std::optional<GridPos> switchPos;
};

class ClickSwitch final : public SwitchState {
    void enter(const std::any&) override;
    void aim(GridPos grid) override;
};

// The tutorial has already chosen the first cell. The player can't go back, and no item is spent.
class GuideSwitch final : public SwitchState {
public:
    ~GuideSwitch() override;

private:
    void enter(const std::any& grid) override;
    void aim(GridPos grid) override;
    void pointAtSecond();

    std::weak_ptr<Node> second;
    RunningAction pulsing;
};
