#include "app/models/playerInfo.h"

#include "app/models/accountInfo.h"
#include "tests/app/gameTest.h"

namespace {

using PlayerInfoTest = GameTest;

TEST_F(PlayerInfoTest, EachAccountFindsItsOwnRecordAgain) {
    PlayerInfo& player = quorvella.playerInfo;
    EXPECT_THROW(player.record(), std::logic_error);
    player.init();
    player.record().gold = 12;
    player.record().usedCdkeys = {3};
    player.setMusicState(false);
    player.setUpdateVersion("1.3.0");
    EXPECT_TRUE(player.saveToFile());

    quorvella.accountInfo.init("../../somebody");
    player.init();
    EXPECT_EQ(player.record().gold, 0);
    EXPECT_TRUE(player.saveToFile());

    quorvella.accountInfo.init("");
    player.init();
    EXPECT_EQ(player.record().gold, 12);
    EXPECT_FALSE(player.getMusicState());
    EXPECT_TRUE(player.getEffectState());
    EXPECT_EQ(player.getUpdateVersion(), "1.3.0");
    EXPECT_TRUE(player.isUsedCdkeys(3));
    EXPECT_FALSE(player.isUsedCdkeys(1));
}

} // namespace
