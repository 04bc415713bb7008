/*
 * Holds the table that leads a level from state to state: each row gives a state's name, the
 * function that makes it, and the events it reacts to with the state that follows. Loading splits
 * into a normal and an infinite opening, and both meet in waitInputAtBeginGround. Clears and most
 * items then pass through checkEndRound, which returns to waiting, moves to another map or ends
 * the level. The machine finds rows by comparing names at run time and throws for a name without a
 * row, so each target must be spelled exactly like its row.
 */
#include "app/scenes/game/states/gameDefine.h"

#include "app/scenes/game/gameScene.h"
#include "app/scenes/game/states/gameStates.h"

namespace {

// A row needs a plain function that makes a new state. Fixing the context to GameScene here lets a
// row name only its class.
template <typename State>
constexpr auto of = makeState<GameScene, State>;

} // namespace

// The pointer is not checked, so a state may call this only while the scene holds an attempt.
Attempt& GameState::attempt() const {
    return *scene().attempt;
}

// The table is built on the first call and then kept, because each machine holds only a reference
// to it. The order of the rows does not matter, and `exit` is final because its list of steps is
// empty.
const FsmDefine<GameScene>& gameDefine() {
    static const FsmDefine<GameScene> DEFINE{
        "loadResource",
        {
            {"loadResource",
             of<LoadResource>,
             {{"event_infinite", "initInfinite"}, {"event_normal", "initNormal"}}},
            {"initNormal", of<InitNormal>, {{"event_complete", "showLevelTarget"}}},
            {"initInfinite", of<InitInfinite>, {{"event_complete", "waitInputAtBeginGround"}}},
            {"showLevelTarget", of<ShowLevelTarget>, {{"event_complete", "waitInputAtBeginGround"}}},

            {"waitInputAtBeginGround",
             of<WaitInputAtBeginGround>,
             {{"event_clear_element", "clearElement"},
              {"event_exit", "exit"},
              {"event_use_column_clear", "useColumnClear"},
              {"event_use_hammer", "useHammer"},
              {"event_use_rearrange", "useRearrange"},
              {"event_use_switch", "useSwitch"}}},
            {"clearElement", of<ClearElement>, {{"event_complete", "checkEndRound"}}},
            {"useHammer", of<UseHammer>, {{"event_complete", "checkEndRound"}}},
            {"useColumnClear", of<UseColumnClear>, {{"event_complete", "checkEndRound"}}},
            {"useRearrange", of<UseRearrange>, {{"event_complete", "waitInputAtBeginGround"}}},
            {"useSwitch", of<UseSwitch>, {{"event_complete", "checkEndRound"}}},

            {"checkEndRound",
             of<CheckEndRound>,
             {{"event_clear_element", "clearElement"},
              {"event_lose", "lose"},
              {"event_next_round", "waitInputAtBeginGround"},
              {"event_use_moresteps", "useMoreSteps"},
              {"event_wait_input", "waitInputAtLose"},
              {"event_win_infinite_normal", "changeInfiniteLevel"},
              {"event_win_infinite_reward", "winInfiniteReward"},
              {"event_win_normal", "winNormal"}}},
            {"changeInfiniteLevel", of<ChangeInfiniteLevel>, {{"event_complete", "waitInputAtBeginGround"}}},
            {"winInfiniteReward", of<WinInfiniteReward>, {{"event_complete", "changeInfiniteLevel"}}},
            {"winNormal", of<WinNormal>, {{"event_exit", "exit"}}},
            {"waitInputAtLose",
             of<WaitInputAtLose>,
             {{"event_not_use", "lose"},
              {"event_use_backstep", "useBackStep"},
              {"event_use_moresteps", "useMoreSteps"}}},
            {"lose", of<Lose>, {{"event_exit", "exit"}}},
            {"useMoreSteps", of<UseMoreSteps>, {{"event_complete", "waitInputAtBeginGround"}}},
            {"useBackStep",
             of<UseBackStep>,
             {{"event_complete", "waitInputAtBeginGround"}, {"event_lose", "lose"}}},
            {"exit", of<Exit>, {}},
        }};
    return DEFINE;
}
