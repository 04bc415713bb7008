#include "app/scenes/game/comboCounter.h"

#include "app/scenes/game/levelDisplay.h"
#include "app/ui/rollNumber.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

namespace {

constexpr auto LAYOUT = "ui/game/comboCount.csb";
constexpr double STAY = 0.5; // seconds that the number stays after the last bomb

} // namespace

ComboCounter::ComboCounter(Node& parent)
    : view(parent.add(engine().layouts.make(LAYOUT), DisplayOrder::NOTICE)),
      count(&part<Label>(*view, "Node_1/count")),
      clips(*view, LAYOUT) {
    view->setVisible(false);
}

void ComboCounter::showNumber(bool isShown) {
    count->setVisible(isShown);
    part(*view, "Node_1/Image_3").setVisible(isShown);
}

void ComboCounter::ignite(const BombsIgnited& bombs) {
    if (totalIgniteBombs == 0)
        view->setPosition(Vec2{bombs.x, bombs.y} + (bombs.x > 500 ? Vec2{-150, 100} : Vec2{70, 100}));
    const int old = std::exchange(totalIgniteBombs, totalIgniteBombs + bombs.num);
    if (totalIgniteBombs >= 2)
        rollNumber(*count, old, totalIgniteBombs, 0.25, [this](int shown) { showNumber(shown >= 2); });
    if (old <= 1)
        showNumber(false);
    if (isPlayingComboCount)
        clips.loop("loop");
    else
        clips.play("chuxian");
    isPlayingComboCount = true;
    view->setVisible(true);
    hiding = view->after(STAY, [this] {
        isPlayingComboCount = false;
        clips.play("xiaoshi", [this] { view->setVisible(false); });
    });
}
