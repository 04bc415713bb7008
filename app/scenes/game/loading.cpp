/*
 * Covers a parent node with a loading layout, picks a random tip that suits the level, and
 * animates a row of dots until hide() is called. show() must come first, since it makes the view
 * that everything else works on. The tip's picture is loaded in the background, and its callback
 * reveals the card, while the dots run on a timer of their own from the start.
 */
#include "app/scenes/game/loading.h"

#include "app/game/levels/levelTable.h"
#include "app/language/languageConfig.h"
#include "engine/engine.h"
#include "engine/graphics/loader.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

#include <array>
#include <cmath>
#include <string>

namespace {

constexpr int LAYER_ORDER = 2; // above the display and the windows
constexpr double DOT_INTERVAL = 0.2;
constexpr std::array CARD = {"panel", "meadow", "tips", "text", "pictureOnly"};
constexpr double CARD_APPEARS = 0.15; // seconds
constexpr int PICTURE_ONLY = 8;
// These pictures take turns from level to level.
constexpr std::array JOURNEYS = {"ui/loading/tips_08_3.png", "ui/loading/tips_08.png",
                                 "ui/loading/tips_08_2.png"};

// Both ends of a row are inclusive and the rows don't overlap, so their order doesn't matter.
const struct {
    int first, last; // levels from `first` to `last`
    std::vector<int> tips;
} TABLE[] = {
    {1, 5, {8}},
    {6, 6, {5, 1, 4, 8}},
    {7, 7, {6, 8}},
    {8, 15, {1, 5, 7, 4, 8}},
    {16, 30, {1, 5, 3, 4, 8}},
    {31, 35, {1, 8}},
    {36, 50, {1, 5, 3, 4, 6, 8}},
    {51, 60, {3, 7, 8}},
    {61, 80, {1, 2, 3, 4, 5, 6, 7, 8}},
    {81, 150, {1, 5, 3, 4, 6, 8}},
    {151, 500, {1, 2, 3, 6, 7, 8}},
};

} // namespace

std::vector<int> getLoadingTips(int levelId) {
    // Level 20 lies in the row from 16 to 30 and gets 1, 5, 3, 4 or 8. Level 0 and levels above
    // 500 match no row and may get any tip.
    for (const auto& row : TABLE)
        if (levelId >= row.first && levelId <= row.last)
            return row.tips;
    return {1, 2, 3, 4, 5, 6, 7, 8};
}

void Loading::show(Node& parent) {
    view = engine().layouts.make("ui/loading/loadingLayer.csb");
    parent.add(view, LAYER_ORDER);
    const std::vector<int> tips = getLoadingTips(levelId);
    const int tip = tips[engine().random.integer(0, static_cast<int>(tips.size()) - 1)];
    if (tip == PICTURE_ONLY) {
        // The remainder picks the picture: level 8 gives 8 % 3 = 2, the third one, and level 9
        // starts over with the first.
        showPicture("pictureOnly", JOURNEYS[static_cast<size_t>(levelId) % JOURNEYS.size()]);
    } else {
        // The name has a fixed zero before the number, which suits tips of one digit: tip 5
        // becomes tips_05.png, with the text loading_tip_5.
        showPicture("tips", "ui/loading/tips_0" + std::to_string(tip) + ".png");
        const std::string key = "loading_tip_" + std::to_string(tip);
        part<Label>(*view, "text").setText(languageConfig().getString(key));
    }
    // Starting at the full count makes the first step wrap round to one dot. With three dots the
    // row goes 1, 2, 3, 1.
    dots = part(*view, "loading").children().size();
    timer = view->every(0, [this](double seconds) {
        sum += seconds;
        if (sum < DOT_INTERVAL)
            return;
        // Keeps the time left over, so that the rhythm doesn't drift with the frame rate. A long
        // frame still moves on by one dot only: 0.5 seconds leave 0.1.
        sum = std::fmod(sum, DOT_INTERVAL);
        dots = dots >= part(*view, "loading").children().size() ? 1 : dots + 1;
        showDots();
    });
}

// The card comes a few frames later, with its picture. The rest answers the tap that leads here at once.
void Loading::showPicture(std::string_view place, const std::string& name) {
    for (const char* const each : CARD)
        part(*view, each).setVisible(false);
    picture = engine().loader.load({.sheets = {name}, .finished = [&card = *view, place, name] {
                                        part<Sprite>(card, place).setPicture(name);
                                        // All parts of the card fade in together, and only now, so
                                        // the text never stands beside an empty frame. Each starts
                                        // at opacity 0, or it would flash before its fade.
                                        for (const char* const each : CARD) {
                                            part(card, each).setVisible(true);
                                            part(card, each).setOpacity(0);
                                            part(card, each).run(fadeIn(CARD_APPEARS));
                                        }
                                    }});
}

void Loading::showDots() {
    const auto& all = part(*view, "loading").children();
    for (size_t i = 0; i < all.size(); ++i)
        all[i]->setVisible(i < dots);
}

void Loading::hide() {
    require(view != nullptr, "hide before show");
    // The timer's callback uses this object, which may be gone before the view has faded out, so
    // it has to stop first.
    timer.stop();
    view->run(sequence(fadeOut(0.1), removeSelf()));
}
