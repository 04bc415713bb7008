/*
 * Builds the settings of the infinite mode from a server's reply. A good reply is used in full,
 * while one with a single fault is dropped for the game's own settings and the log tells why.
 */
#include "app/config/infiniteModeConfig.h"

#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::HasSubstr;

namespace {

using InfiniteModeConfigTest = GameTest;

TEST_F(InfiniteModeConfigTest, AServersRunIsTakenWholeOrNotAtAll) {
    const InfiniteModeReply good{
        .limit = 50, .levelIds = std::vector<int>(12, 3113), .scores = {100, 200}, .rewardLevelIds = {3115}};
    const InfiniteModeConfigPtr config = makeInfiniteModeConfig(good);
    // A refused reply yields the very pointer of the game's own settings, so comparing pointers
    // tells the two apart.
    ASSERT_NE(config, infiniteModeConfig());
    EXPECT_EQ(config->limit, 50);
    EXPECT_EQ(config->scoreOf(1), 100);
    // Only two scores are given, so the last one holds for all later positions tested here.
    EXPECT_EQ(config->scoreOf(25), 200);
    EXPECT_EQ(config->rewardLevelLimits.at(3115), 20);
    int group = 1;
    std::vector<int> groups;
    for (int map = 0; map < 16; ++map)
        groups.push_back(std::exchange(group, config->groupAfter(group)));
    EXPECT_THAT(groups, testing::ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 9, 10, 11, 12));

    const struct {
        const char* reason;
        void (*spoil)(InfiniteModeReply&);
    } cases[] = {
        {"limit 0", [](InfiniteModeReply& reply) { reply.limit = 0; }},
        {"only 8 maps", [](InfiniteModeReply& reply) { reply.levelIds.resize(8); }},
        {"no scores", [](InfiniteModeReply& reply) { reply.scores.clear(); }},
        {"score -1", [](InfiniteModeReply& reply) { reply.scores[1] = -1; }},
        {"99999 is no map", [](InfiniteModeReply& reply) { reply.levelIds[3] = 99999; }},
        {"100 is no map", [](InfiniteModeReply& reply) { reply.levelIds[3] = 100; }}, // an ordinary level
        {"begin with a reward", [](InfiniteModeReply& reply) { reply.rewardLevelIds = {3113}; }}};
    for (const auto& [reason, spoil] : cases) {
        // Spoils a fresh copy, so each row has just one fault.
        InfiniteModeReply reply = good;
        spoil(reply);
        EXPECT_EQ(makeInfiniteModeConfig(reply), infiniteModeConfig()) << reason;
        EXPECT_THAT(logLines, Contains(HasSubstr(reason)));
    }
}

} // namespace
