/*
 * Lists the states that input can be in and the events that lead from one to the next. A tap or a
 * used item ends in disableInput, which only event_enable leaves, so each move needs that event
 * before the next can begin. The aiming states can also go back to enableInput by event_cancel,
 * while rearranging and the guided switch have no such way back. The exit state has no events and
 * is final.
 */
#include "app/scenes/game/input/gameInputDefine.h"

#include "app/scenes/game/input/gameInputStates.h"

namespace {

template <typename State>
constexpr auto of = makeState<GameScene, State>;

} // namespace

const FsmDefine<GameScene>& gameInputDefine() {
    static const FsmDefine<GameScene> DEFINE{
        "disableInput",
        {
            {"disableInput", of<DisableInput>, {{"event_enable", "enableInput"}}},
            {"enableInput",
             of<EnableInput>,
             {{"event_click_column_clear", "clickColumnClear"},
              {"event_click_element", "disableInput"},
              {"event_click_hammer", "clickHammer"},
              {"event_click_rearrange", "clickRearrange"},
              {"event_click_switch", "clickSwitch"},
              {"event_exit", "exit"},
              {"event_guide_switch", "guideSwitch"}}},
            {"clickRearrange", of<ClickRearrange>, {{"event_ok", "disableInput"}}},
            {"clickHammer", of<ClickHammer>, {{"event_cancel", "enableInput"}, {"event_ok", "disableInput"}}},
            {"clickColumnClear",
             of<ClickColumnClear>,
             {{"event_cancel", "enableInput"}, {"event_ok", "disableInput"}}},
            {"clickSwitch", of<ClickSwitch>, {{"event_cancel", "enableInput"}, {"event_ok", "disableInput"}}},
            {"guideSwitch", of<GuideSwitch>, {{"event_ok", "disableInput"}}},
            {"exit", of<InputExit>, {}},
        }};
    return DEFINE;
}
