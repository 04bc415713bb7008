/*
 * Shows a score as a label of digits that rises from a point on the board, fades and removes
 * itself. The size flag decides three things together: the strip of digits, the size of a glyph
 * and the way of rising. Everything after the setup is one chained action on the label, so the
 * caller has nothing to time or clean up.
 */
#include "app/game/viewCommands/scorePopup.h"

#include "app/game/levelView.h"
#include "engine/text/digitLabel.h"

#include <string>

namespace {

constexpr double UNIT = 1.0 / 24; // seconds

// Takes 19 units, about 0.79 seconds, and climbs 6 + 3 + 16 + 7 = 32 points. It fades only during
// the last 5 units.
Action riseLarge() {
    return sequence(together(scaleTo(2 * UNIT, 1.15, 1), moveBy(2 * UNIT, {0, 6})),
                    together(scaleTo(2 * UNIT, 1), moveBy(2 * UNIT, {0, 3})), moveBy(10 * UNIT, {0, 16}),
                    together(moveBy(5 * UNIT, {0, 7}), fadeOut(5 * UNIT)));
}

Action riseSmall() {
    return sequence(together(scaleTo(3 * UNIT, 1.21, 1), moveBy(3 * UNIT, {0, 3})),
                    together(scaleTo(3 * UNIT, 1), moveBy(3 * UNIT, {0, 6})),
                    together(scaleTo(9 * UNIT, 1.14, 0.95), moveBy(9 * UNIT, {0, 20})),
                    together(scaleTo(2 * UNIT, 1.18, 0.93), moveBy(3 * UNIT, {0, 2})),
                    together(scaleTo(3 * UNIT, 1), fadeOut(3 * UNIT)));
}

} // namespace

// A large strip is "font/score_large_", then the name of the colour, then ".png".
std::string scoreStrip(ElementColor color, bool isSmall) {
    return std::string("font/score_") + (isSmall ? "small_" : "large_") + std::string(getColorString(color)) +
           ".png";
}

void showScorePopup(LevelView& levelView, Vec2 position, const ScorePopup& popup) {
    // Must match the digits in the strip chosen below, which hangs on the same flag.
    const Size glyph = popup.isSmall ? Size{17, 21} : Size{22, 25};
    DigitLabel* const label =
        levelView.add(std::make_shared<DigitLabel>(std::to_string(popup.score),
                                                   scoreStrip(popup.color, popup.isSmall), glyph),
                      BoardOrder::EFFECT);
    label->setAnchor({0.5, 0.5});
    label->setPosition(position);
    // Without a delay the label is visible from the start; otherwise it stays hidden until the
    // `show` step.
    label->setVisible(popup.delay <= 0);
    label->run(sequence(delay(popup.delay), show(), popup.isSmall ? riseSmall() : riseLarge(), removeSelf()));
}
