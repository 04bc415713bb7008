#include "app/game/viewCommands/scorePopup.h"

#include "app/game/levelView.h"
#include "engine/text/digitLabel.h"

#include <string>

std::string scoreStrip(ElementColor color) {
    return "font/score_large_" + std::string(getColorString(color)) + ".png";
}

void showScorePopup(LevelView& levelView, Vec2 position, int score, ElementColor color) {
    constexpr Size glyph{22, 25};
    constexpr double unit = 1.0 / 24; // seconds
    DigitLabel* const label = levelView.add(
        std::make_shared<DigitLabel>(std::to_string(score), scoreStrip(color), glyph), BoardOrder::EFFECT);
    label->setAnchor({0.5, 0.5});
    label->setPosition(position);
    label->run(sequence(together(scaleTo(2 * unit, 1.15, 1), moveBy(2 * unit, {0, 6})),
                        together(scaleTo(2 * unit, 1), moveBy(2 * unit, {0, 3})), moveBy(10 * unit, {0, 16}),
                        together(moveBy(5 * unit, {0, 7}), fadeOut(5 * unit)), removeSelf()));
}
