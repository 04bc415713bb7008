// Taps on the board, and the buttons around it.
#include "app/scenes/game/input/gameInputStates.h"

#include "app/scenes/game/gameScene.h"
#include "app/scenes/game/states/gameStates.h"
#include "app/screens/uiManager.h"
#include "app/sound/sound.h"
#include "app/ui/game/captionForItemUI.h"
#include "engine/controls/button.h"

Attempt& InputState::attempt() const {
    return *scene().attempt;
}

// The buttons belong to the display and may be gone by now, so they are held weakly. Those still
// alive lose their handlers, which would otherwise go on working after the state has ended.
InputState::~InputState() {
    for (const auto& button : buttons)
        if (const NodePtr alive = button.lock())
            static_cast<Button&>(*alive).setClickHandler({});
}

void InputState::onClick(std::string_view name, std::function<void()> handler) {
    auto& button = scene().display->button(name);
    button.setClickHandler(std::move(handler));
    buttons.push_back(button.weak_from_this());
}

// ---- disableInput ----

void DisableInput::enter(const std::any&) {
    const auto ended = [this](const Touch& touch) { keepTap(touch); };
    listening = scene().rootView->onTouch(
        {.began = [](const Touch&) { return true; }, .ended = ended, .cancelled = ended, .swallows = false});
}

void DisableInput::keepTap(const Touch& touch) {
    GameScene& level = scene();
    // With no clear in progress there is nothing to hand the tap to, and it is dropped. During
    // round 7, the guide condition is asked for round 8.
    auto* const clear = level.gameFsm ? level.gameFsm->current<ClearElement>() : nullptr;
    // The next round may begin with a guide, which an early tap would skip.
    if (!clear || hasGuideInGame(level.guideCondition(attempt().stats().round + 1)))
        return;
    const auto grid = attempt().level().getView().findGrid(touch.position);
    if (grid && attempt().level().getModel().testClear(*grid))
        clear->tryNextClear(*grid);
}

// ---- enableInput ----

void EnableInput::enter(const std::any&) {
    GameScene& level = scene();
    // The listener is a member, so leaving this state also ends the touches and the preview.
    touch.emplace(*level.rootView, attempt().level().getModel(), attempt().level().getView(),
                  [this](GridPos grid) { tap(grid); });
    onClick("returnButton", [&level] { level.pauseInGame(); });
    onClick("captionForItemBtn", [] { uiManager().pushUi<CaptionForItemUI>(); });
    for (int i = 0; i < NUM_ITEM_SLOTS; ++i)
        onClick(itemSlotRules()[i].button, [&level, slot = static_cast<ItemSlotIndex>(i)] {
            sound().playButtonEffect();
            pressItemSlot(level, slot);
        });
}

// The game is told first to clear the cell, and then input moves to disableInput, which handles
// taps during the clear. The second event ends this state and with it the touch object that called
// here, so the scene is fetched before either dispatch.
void EnableInput::tap(GridPos grid) {
    GameScene& level = scene();
    dispatch(level.gameFsm, "event_clear_element", grid);
    dispatch(level.gameInputFsm, "event_click_element");
}
