/*
 * Builds one button from the shared layout and changes its look on request; what a tap does is
 * decided by the owner. Levels and arrows use the same nodes, and the sign of the id tells them
 * apart: positive ids show their number, the others an arrow picture. The picture, number and
 * stars lie on `icon`, while heads and the feature mark are children of the button itself. Tips
 * are added to the parent instead, so the button must be in a parent before one is shown.
 */
#include "app/scenes/main/levelButton.h"

#include "app/config/highLightTag.h"
#include "app/scenes/main/headStack.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/panel.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/layout/skeleton.h"
#include "engine/text/label.h"

#include <algorithm>
#include <string>

namespace {

constexpr auto LAYOUT = "ui/mainUi/levelBtn.csb";
constexpr Size SIZE{100, 100};
constexpr Vec2 MIDDLE{SIZE.width / 2, SIZE.height / 2};
constexpr double HEADS_ABOVE = 60;
constexpr double FEATURE_ABOVE = 110;
// Higher than the 200 that an open pile of heads gives to its button.
constexpr int TIP_ORDER = 1024;
constexpr double TIP_WIDTH = 390;

// The rows must keep the order of `LevelButton::State`, whose value is used as the index.
const struct {
    const char* picture;
    Color numberColor;
} LOOKS[] = { // index: the button's state
    {"ui/mainUi/res/mainUi_levelBtn_available.png", {44, 109, 16}},
    {"ui/mainUi/res/mainUi_levelBtn_current.png", {154, 67, 8}},
    {"ui/mainUi/res/mainUi_levelBtn_unavailable.png", {91, 113, 144}},
    {"ui/mainUi/res/cityStone.png", {44, 109, 16}}};

const struct {
    int levelId;
    highLightTag::Tag tag;
} TUTORIAL[] = {
    {2, highLightTag::LEVEL_2_BUTTON}, {3, highLightTag::LEVEL_3_BUTTON}, {4, highLightTag::LEVEL_4_BUTTON}};

} // namespace

LevelButton::LevelButton(int levelId) : Node(SIZE) {
    tag = levelId;
    setAnchor({0.5, 0.5});
    view = add(engine().layouts.make(LAYOUT));
    control = &part<Button>(*view, "levelBtn");
    icon = &part(*control, "icon");
    clips = ClipPlayer(*view, LAYOUT);
    // Done before the early return for arrows, so that these show no stars either.
    showStars(0);
    for (const auto& [level, highLight] : TUTORIAL)
        if (level == levelId)
            control->tag = highLight;
    auto& number = part<Label>(*icon, "text");
    number.setVisible(levelId > 0);
    number.setText(std::to_string(levelId));
    if (levelId > 0)
        return;
    control->tag = levelId; // each city has arrows of its own, and steady taps lead from city to city
    const bool leadsBack = levelId == PREVIOUS_CITY;
    auto* const arrow = icon->add(std::make_shared<Sprite>("ui/mainUi/res/mainUi_levelBtn_nextCity.png"));
    const Vec2 middle{icon->size().width / 2, icon->size().height / 2};
    arrow->setPosition(middle + (leadsBack ? Vec2{0, 6} : Vec2{2, 6}));
    // The back arrow is the same picture, mirrored by a horizontal scale of -1.
    arrow->setScale(leadsBack ? -1 : 1, 1);
}

void LevelButton::setState(State state) {
    const auto& look = LOOKS[static_cast<int>(state)];
    // The icon in the layout has to be a Sprite; with another type this cast throws.
    dynamic_cast<Sprite&>(*icon).setPicture(look.picture);
    part<Label>(*icon, "text").setTextColor(look.numberColor);
}

void LevelButton::showStars(int count) {
    // The count works as a threshold: 2 shows the first two stars and hides the third, and 0 hides
    // all three.
    for (int star = 1; star <= 3; ++star)
        part(*icon, "star" + std::to_string(star)).setVisible(star <= count);
}

Vec2 LevelButton::placeOfStar(int star) const {
    // Also asked for stars that are still hidden, since a flying star starts where the star will
    // appear.
    return part(*icon, "star" + std::to_string(star)).worldPosition();
}

void LevelButton::breathe() {
    clips.loop("breath");
}

void LevelButton::showNewCity() {
    // Takes the number, the stars and the arrow picture away with it. The control stays visible,
    // so the button can still be tapped.
    icon->setVisible(false);
    auto* const arrow = view->add(std::make_shared<Skeleton>("skeletons/newCity/newCity"));
    arrow->setPosition(MIDDLE);
    arrow->loop("animation");
}

void LevelButton::setHeads(std::shared_ptr<HeadStack> newHeads) {
    heads = add(std::move(newHeads), 1);
    heads->setPosition({MIDDLE.x, MIDDLE.y + HEADS_ABOVE});
}

void LevelButton::setFeature(std::string_view layout) {
    feature = add(engine().layouts.make(layout));
    feature->setPosition({MIDDLE.x, SIZE.height + FEATURE_ABOVE});
    part<Panel>(*feature, "button").setClickHandler([this] {
        // The title is read from the mark's own label at the time of the tap.
        showItemTips(part<Label>(*feature, "button/name").text(), getStr("level_button_tips_6"));
    });
}

void LevelButton::showItemTips(const std::string& title, const std::string& text) {
    // One tip at a time for each button: further taps are ignored for the 1.5 s until the first is
    // gone.
    if (tip)
        return;
    // Above the neighbouring buttons.
    tip = parent()->add(engine().layouts.make("ui/common/itemTips.csb"), TIP_ORDER);
    part<Label>(*tip, "tips/title").setText(title);
    part<Label>(*tip, "tips/desc").setText(text);
    const double edge = TIP_WIDTH / 2;
    // Keeps the whole tip inside the row, half its width (195) from either edge. In a row 640
    // wide, a button at 100 gets its tip at 195, one at 600 at 445, and one at 320 straight above.
    tip->setPosition({std::clamp(position().x, edge, parent()->size().width - edge), position().y + 15});
    tip->setScale(0);
    // `tip` is cleared just before the node is removed, so it never points to a removed node and
    // the next tap can make a new tip.
    tip->run(sequence(scaleTo(0.25, 1), delay(1), scaleTo(0.25, 0), call([this] { tip = nullptr; }),
                      removeSelf()));
}
