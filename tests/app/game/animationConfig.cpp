/*
 * Checks which animation record belongs to an element in a given state, and how records are
 * played. The lookups only read AnimationConfig. The playing test puts a Scene on the stage, lets
 * time pass with seconds() and watches the scene's children come and go. The last test looks at
 * the list of sheets to load in advance.
 */
#include "app/game/animationConfig.h"

#include "app/game/animationUtils.h"
#include "engine/graphics/pictures.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

namespace {

class AnimationConfigTest : public GameTest {
protected:
    const AnimationConfig& config = animationConfig();
};

} // namespace

TEST_F(AnimationConfigTest, ElementsHaveTheirRecords) {
    // A jewel that is to become a bomb has a single still picture.
    const AnimationRecord* jewel = config.getNormalAnimationConfig(
        ElementType::JEWEL,
        {.color = ElementColor::PINK, .random = true, .generateAfterClear = ElementType::SURROUND_BOMB});
    EXPECT_EQ(jewel->frameNames, std::vector<std::string>{"gameEffect/element/bianfanweifen.png"});
    EXPECT_EQ(config.getNormalAnimationConfig(ElementType::JEWEL)->name, "yuansu_lan") << "no colour is blue";
    // Null is the answer for a state or an element without a record, so callers have to check for
    // it.
    EXPECT_EQ(config.getNormalAnimationConfig(ElementType::SNOW, {.hp = 6}), nullptr);
    EXPECT_EQ(config.getNormalAnimationConfig(ElementType::FENG_CHE), nullptr);

    // Pointers are compared here: both bombs share one record.
    EXPECT_EQ(config.getClearAnimationConfig(ElementType::ROW_BOMB),
              config.getClearAnimationConfig(ElementType::COLUMN_BOMB));
    // The number in the name isn't the hp: 2 gives snow_clear_1 and 5 gives snow_clear_2.
    EXPECT_EQ(config.getClearAnimationConfig(ElementType::SNOW, 2)->name, "snow_clear_1");
    EXPECT_EQ(config.getClearAnimationConfig(ElementType::SNOW, 5)->name, "snow_clear_2");
    EXPECT_EQ(config.getClearAnimationConfig(ElementType::JEWEL), nullptr);

    const AnimationRecord& shadow =
        config.getBombShadowEffect(ElementColor::YELLOW, ElementType::COLUMN_BOMB);
    EXPECT_EQ(shadow.frameNames.size(), 12u);
    // Twelve frames of 1/12 second make a shadow that lasts one second.
    EXPECT_DOUBLE_EQ(shadow.delayPerUnit, 1.0 / 12);
    const AnimationRecord& jump = config.getGhostJumpAnimationConfig(ElementColor::NONE);
    // The numbering of these frames starts at 4, not at 1.
    EXPECT_EQ(jump.frameNames.front(), "gameEffect/youl/HMJumpH0004.png");
    EXPECT_EQ(jump.frameNames.back(), "gameEffect/youl/HMJumpH0015.png");
    EXPECT_DOUBLE_EQ(config.getClearAnimationConfig(ElementType::LOTUS)->delayPerUnit, 0.1);
}

TEST_F(AnimationConfigTest, AMissingAnimationIsToldOnceAndShowsNothing) {
    EXPECT_TRUE(config.get("nobody").frameNames.empty());
    // Asked a second time only to show that the log doesn't grow: the count below must stay at 1.
    config.get("nobody");
    EXPECT_EQ(std::ranges::count_if(logLines,
                                    [](const std::string& line) { return line.find("nobody") != line.npos; }),
              1);
}

TEST_F(AnimationConfigTest, AnimationsPlayTheirPassesAndGo) {
    const auto scene = std::make_shared<Scene>();
    // The scene must be on the stage for the time that passes in seconds() to reach its children.
    machine.stage.replace(scene);
    const AnimationRecord& hammer = config.get("hammer");
    AnimationUtils& utils = animationUtils();
    EXPECT_EQ(utils.getAnimationDuration(hammer), 0) << "nobody has asked for it yet";

    int ends = 0;
    utils.playAnimation(hammer, {.parent = scene.get()}, 2, [&] { ++ends; });
    EXPECT_NEAR(utils.getAnimationDuration(hammer), 17.0 / 15, 1e-9);
    // Two passes of 17/15 seconds take about 2.27. At 2.17 the node is still there, and at 2.37 it
    // has removed itself and called back once for both passes.
    seconds(2 * 17.0 / 15 - 0.1);
    EXPECT_EQ(scene->children().size(), 1u);
    seconds(0.2);
    EXPECT_TRUE(scene->children().empty());
    EXPECT_EQ(ends, 1);

    // Forgets the durations as well, so the next line gets 0 again, as before the first play.
    utils.clearAnimation();
    EXPECT_EQ(utils.getAnimationDuration(hammer), 0);
    // Options without a parent are refused with an exception, since there is nothing to add the
    // animation to.
    EXPECT_THROW(utils.playAnimation(hammer, {}), std::logic_error);
}

TEST_F(AnimationConfigTest, PreloadedSheetsComeOnceEach) {
    const auto sheets = animationUtils().getBasePlists(false);
    EXPECT_THAT(logLines, testing::IsEmpty()) << "a name without an animation is told there";
    // A sheet is listed once, however many records draw on it.
    EXPECT_EQ(std::ranges::count(sheets, "gameEffect/element/element.plist"), 1);
    EXPECT_EQ(std::ranges::count(sheets, "gameEffect/blast/blast.plist"), 1);
}
