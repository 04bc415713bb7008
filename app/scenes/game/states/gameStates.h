// The states that lead a level from loading to its end. Their order is in
// app/scenes/game/states/gameDefine.cpp.
//
// Most of them end with "event_complete". Whatever takes time runs on the board or on the display's
// `flights`, so it ends together with the attempt.
#pragma once

#include "app/event/eventBus.h"
#include "app/game/define/gridPos.h"
#include "app/game/model/items.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/scenes/game/levelBoard.h"
#include "app/scenes/game/loading.h"
#include "app/scenes/game/states/fsmHelper.h"
#include "engine/core/timers.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class Attempt;
class GameScene;

class GameState : public FsmState<GameScene> {
protected:
    GameScene& scene() const { return context(); }
    Attempt& attempt() const;
    void complete(std::any arguments = {}) { fsm().dispatch("event_complete", std::move(arguments)); }
};

// ---- Before the first round ----

class LoadResource final : public GameState {
    void enter(const std::any& gameArgs) override;
    void giveUp();

    std::optional<Loading> loading;
};

class InitNormal final : public GameState {
    void enter(const std::any&) override;
};

class ShowLevelTarget final : public GameState {
    void enter(const std::any&) override;
};

// ---- Rounds ----

class WaitInputAtBeginGround final : public GameState {
    void enter(const std::any&) override;
    void leave() override;
    void backup();
    void hintAtGoals();
    void warnOfLastSteps();

    Timer backingUp;
    bool isBackedUp = false;
};

class ClearElement final : public GameState {
public:
    // Called for a tap while the clear is playing. Right before the end of the clear, the tap counts for the
    // next round.
    void tryNextClear(GridPos grid);

private:
    void enter(const std::any& grid) override;
    void leave() override;

    struct Tap {
        GridPos grid;
        double time;
    };
    std::optional<Tap> lastTouchRecord;
    bool hasBegun = false;
};

class CheckEndRound final : public GameState {
    void enter(const std::any& chainedTap) override;
    bool isMapDone();
    void lose();
    void offerRescue();

    EventBindings events{eventBus()};
};

class WaitInputAtLose final : public GameState {};

// ---- Items ----

// The states that use an aimed item. `finished` ends the state, and lets a waiting tutorial go on.
class ItemState : public GameState {
protected:
    ItemCallback finished();
};

class UseHammer final : public ItemState {
    void enter(const std::any& grid) override;
};

class UseColumnClear final : public ItemState {
    void enter(const std::any& column) override;
};

struct SwitchedGrids {
    GridPos first, second;
};
class UseSwitch final : public ItemState {
    void enter(const std::any& switchedGrids) override;
};

class UseRearrange final : public ItemState {
    void enter(const std::any& fixedExchanges) override; // the argument may be empty
};

class UseMoreSteps final : public GameState {
    void enter(const std::any& itemId) override;
};

class UseBackStep final : public GameState {
    void enter(const std::any& itemId) override;
};

// ---- An infinite run ----

class InitInfinite final : public GameState {
    void enter(const std::any&) override;
};

// Leads from a finished map to the next one: gives steps and points, and lets the boat sail while the maps
// scroll.
class ChangeInfiniteLevel final : public GameState {
    void enter(const std::any&) override;
    void giveSteps(int steps, int word, std::string_view textKey, std::function<void()> then);
    void giveScore();
    void sail();
    void scroll();
    void arrive();

    std::unique_ptr<LevelBoard> next;
};

// Ends a reward map: the boxes open, and whatever blocks the water is cleared away.
class WinInfiniteReward final : public GameState {
    void enter(const std::any&) override;
    void openBoxes();
    void clearBoard();
};

// ---- The end ----

class WinNormal final : public GameState {
    void enter(const std::any&) override;
    void settleBonus();
    void showBanner();
    void playBonus();
    void finish();

    CommandPtr banner;
    std::vector<AwardItem> awards;
    bool wasPassed = false;
    int numLevelFail = 0;
    int numLevelFailAndEscape = 0;
};

class Lose final : public GameState {
    void enter(const std::any&) override;
    void showFailure();
};

class Exit final : public GameState {
    void enter(const std::any&) override;
};
