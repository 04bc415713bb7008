// The states in which the player chooses where an item acts.
#include "app/scenes/game/input/gameInputStates.h"

#include "app/game/elementModels/jewel.h"
#include "app/game/elementViews/entityView.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/game/states/gameStates.h"
#include "app/sound/sound.h"
#include "engine/engine.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"

#include <cstdlib>

namespace {

constexpr int SWITCH_SOUND = 1, STRIKE_SOUND = 3;

bool isBeside(GridPos one, GridPos other) {
    return std::abs(one.row - other.row) + std::abs(one.column - other.column) == 1;
}

// An exchange of two such pieces would change nothing. Leaves may lie on different animals, and an animal
// with a cap doesn't keep its colour.
bool areAlike(const BaseElement& one, const BaseElement& other) {
    const auto hasCap = [](const BaseElement& piece) {
        const auto* const jewel = dynamic_cast<const Jewel*>(&piece);
        return jewel && jewel->isChangeColor();
    };
    return one.getType() != ElementType::GOODS && one.getType() == other.getType() &&
           one.getColor() == other.getColor() && hasCap(one) == hasCap(other);
}

} // namespace

void ClickRearrange::enter(const std::any&) {
    GameScene& level = scene();
    fsm().dispatch("event_ok", {});
    if (!level.gameFsm->takes("event_use_rearrange"))
        return;
    consumeSlotItem(level, REARRANGE_SLOT);
    dispatch(level.gameFsm, "event_use_rearrange");
}

// ---- What the others share ----

void AimState::beginAim(ItemSlotIndex slot, std::string_view title,
                        const std::vector<std::string_view>& hints) {
    GameScene& level = scene();
    const std::string_view button = itemSlotRules()[slot].button;
    shown.add(showBoardMask(level, attempt().level().getModel().getNotNullGrids()));
    shown.add(showAimingText(level, title, hints));
    lifted.emplace(level, button);
    onClick(button, [&level] {
        sound().playButtonEffect();
        dispatch(level.gameInputFsm, "event_cancel");
    });
    listen();
}

void AimState::listen() {
    listening = scene().rootView->onTouch({.began = [](const Touch&) { return true; },
                                           .ended =
                                               [this](const Touch& touch) {
                                                   if (const auto grid = scene().findGrid(touch.position))
                                                       aim(*grid);
                                               }});
}

void AimState::use(std::optional<ItemSlotIndex> slot, int sounding, std::string_view event,
                   std::any arguments) {
    GameScene& level = scene();
    if (!level.gameFsm->takes(event)) {
        fsm().dispatch("event_cancel", {});
        return;
    }
    sound().playUseItemEffect(sounding);
    if (slot)
        consumeSlotItem(level, *slot);
    dispatch(level.gameInputFsm, "event_ok");
    dispatch(level.gameFsm, event, std::move(arguments));
}

// ---- clickHammer ----

void ClickHammer::enter(const std::any&) {
    beginAim(HAMMER_SLOT, "title_hammer", {"hammer_tips_2"});
}

void ClickHammer::aim(GridPos grid) {
    if (isCanUseHammer(attempt().level().getModel(), grid))
        use(HAMMER_SLOT, STRIKE_SOUND, "event_use_hammer", grid);
    else
        refuse("hammer_tips");
}

// ---- clickColumnClear ----

void ClickColumnClear::enter(const std::any&) {
    beginAim(COLUMN_CLEAR_SLOT, "title_huojian", {"huojian_tips"});
}

void ClickColumnClear::aim(GridPos grid) {
    use(COLUMN_CLEAR_SLOT, STRIKE_SOUND, "event_use_column_clear", grid.column);
}

// ---- clickSwitch and guideSwitch ----

void SwitchState::choose(GridPos grid) {
    GameScene& level = scene();
    switchPos = grid;
    shown.clear();
    shown.add(showBoardMask(level, getSwitchGrids(level, grid)));
    shown.add(playSwitchAnimation(level, grid));
}

void SwitchState::aimAtSecond(GridPos grid, std::optional<ItemSlotIndex> slot) {
    const LevelModel& model = attempt().level().getModel();
    if (!isCanUseSwitch(model, grid))
        refuse("switch_tips_1");
    else if (!isBeside(grid, *switchPos))
        refuse("switch_tips_2");
    else if (areAlike(*model.getTopElement(grid), *model.getTopElement(*switchPos)))
        refuse("switch_alike");
    else
        use(slot, SWITCH_SOUND, "event_use_switch", SwitchedGrids{grid, *switchPos});
}

void ClickSwitch::enter(const std::any&) {
    beginAim(SWITCH_SLOT, "title_switch", {"switch_tips_5", "switch_tips_6"});
}

void ClickSwitch::aim(GridPos grid) {
    if (switchPos)
        return aimAtSecond(grid, SWITCH_SLOT);
    if (!isCanUseSwitch(attempt().level().getModel(), grid))
        return refuse("switch_tips_1");
    choose(grid);
    shown.add(showAimingText(scene(), "title_switch", {"switch_tips_3", "switch_tips_4"}));
    // A new one, so that its blinking starts again.
    lifted.emplace(scene(), itemSlotRules()[SWITCH_SLOT].button);
}

void GuideSwitch::enter(const std::any& grid) {
    choose(std::any_cast<GridPos>(grid));
    listen();
    pointAtSecond();
}

GuideSwitch::~GuideSwitch() {
    pulsing.stop();
    if (const NodePtr piece = second.lock())
        piece->setScale(1);
}

void GuideSwitch::pointAtSecond() {
    constexpr auto FINGER = "gameEffect/xinshou/dianjishouzhi.csb";
    constexpr double SMALL = 0.84, BEAT = 0.35; // seconds
    GameScene& level = scene();
    const GridPos grid = getSwitchGrids(level, *switchPos).back();
    const NodePtr hand = engine().layouts.make(FINGER);
    hand->setPosition(level.getGridXY(grid));
    level.display->node().add(hand, DisplayOrder::ABOVE_MASK);
    shown.add(hand);
    ClipPlayer(*hand, FINGER).loop();
    const NodePtr piece = level.getCurrentLevel()->getElementViewsByGrids({grid}).back()->shared_from_this();
    pulsing = piece->run(repeatForever(sequence(scaleTo(BEAT, SMALL), scaleTo(BEAT, 1))));
    second = piece;
}

void GuideSwitch::aim(GridPos grid) {
    aimAtSecond(grid, {});
}
