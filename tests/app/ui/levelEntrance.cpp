/*
 * Starts levels through startLevel and checks what each start takes from the player's record. A
 * test first writes energy, bottles or silver straight into that shared record, builds the
 * arguments with makeLevelArgs, starts the level and compares what remains. The second test also
 * reads the models from disk again, so it passes only if the cost was saved by the time the level
 * opened.
 */
#include "app/ui/levelEntrance.h"

#include "app/attempt/gameArgs.h"

#include "app/config/itemConfig.h"
#include "app/models/bag/strengthHelper.h"
#include "app/scenes/game/gameScene.h"
#include "tests/app/ui/windowTest.h"

namespace {

class UiHelperTest : public WindowTest {
protected:
    static PlayerRecord& player() { return playerInfo().record; }
    static void give(std::string_view codename, int count) {
        // Erasing first makes the count exact, since an earlier case may have left bottles of this
        // kind.
        player().items.erase(itemConfig().idEnum(codename));
        receiveItems(newBagItem({{itemConfig().idEnum(codename), count}}, ItemEvent::LEVEL_SUCCESS));
    }
    static int left(std::string_view codename) { return getItemCount(itemConfig().idEnum(codename)); }
};

// A level costs 5 energy. With 3 energy and 4 small bottles, two bottles fill the gap and the
// energy ends at 0. With 2 energy and 2 small bottles the gap of 3 can't be filled, so the small
// ones are kept and one medium bottle goes, which leaves the energy at 2.
TEST_F(UiHelperTest, ALevelTakesEnergyThenSmallBottlesThenAMediumOne) {
    struct {
        int strength, small, medium;
        bool isUnlimited;
        bool isEnough;
        int strengthAfter, smallAfter, mediumAfter;
    } const cases[] = {
        {7, 2, 2, false, true, 2, 2, 2}, {5, 0, 0, false, true, 0, 0, 0},  {3, 4, 1, false, true, 0, 2, 1},
        {0, 5, 1, false, true, 0, 0, 1}, {2, 2, 1, false, true, 2, 2, 0},  {4, 0, 1, false, true, 4, 0, 0},
        {2, 3, 2, true, true, 2, 3, 2},  {0, 4, 0, false, false, 0, 4, 0}, {4, 0, 0, false, false, 4, 0, 0},
    };
    for (const auto& wanted : cases) {
        openScene();
        give("xiaoTi", wanted.small);
        give("zhongTi", wanted.medium);
        give("daTi", 9); // this kind of bottle is never used for a level
        player().strength = wanted.strength;
        strengthHelper().setUnlimitStrengthRemainTime(wanted.isUnlimited ? 60 : 0);
        EXPECT_EQ(bottlesForLevel().has_value(), wanted.isEnough) << wanted.strength;
        if (wanted.isEnough)
            startLevel(makeLevelArgs(12));
        EXPECT_EQ(player().strength, wanted.strengthAfter) << wanted.strength;
        EXPECT_EQ(left("xiaoTi"), wanted.smallAfter) << wanted.strength;
        EXPECT_EQ(left("zhongTi"), wanted.mediumAfter) << wanted.strength;
        EXPECT_EQ(left("daTi"), 9);
    }
}

TEST_F(UiHelperTest, WhatAStartTookIsGoneForGoodAndTheLevelOpens) {
    const GameArgsPtr args = makeLevelArgs(12);
    args->isReplay = true;
    player().silver = 40000;
    const int strength = player().strength;
    startLevel(args, 30000);
    EXPECT_EQ(sceneManager().currentModulePath(), GameScene::modulePath);
    models().initFromDisk(""); // as if the phone had ended the app right after the tap
    EXPECT_EQ(player().silver, 10000);
    EXPECT_EQ(player().strength, strength - StrengthHelper::CONSUME_STENGTH_FOR_LEVEL);
    EXPECT_EQ(player().recommendPropCounts[12], 1);

    openScene();
    // With this flag set, the second start must leave the count for level 12 at 1.
    args->isSelectRecommendProp = true;
    startLevel(args);
    EXPECT_EQ(player().recommendPropCounts[12], 1);
}

} // namespace
