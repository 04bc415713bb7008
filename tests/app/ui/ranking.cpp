/*
 * Feeds a server reply with lists of unequal length and unfit values through readRanking, then
 * draws the entries with showInRow in rows made from the real layout. The checks cover the number
 * of entries, the head pictures, the icon or number for the rank, and the names as they reach the
 * label.
 */
#include "app/ui/ranking.h"

#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"

namespace {

TEST_F(WindowTest, ARankingShowsWhateverAServerSends) {
    clientToServerMsg::GetFriendLevelRankResponse reply;
    const std::string longName = "麦子 the most distinguished Maximilian of all";
    for (const std::string name : {"Mia", " 👑", "小石头👑", longName.c_str(), "has no score"})
        reply.add_nickname(name);
    // Index 3 is the long name. Its line breaks must be spaces again when it is shown, or the
    // prefix check against longName fails.
    std::ranges::replace(*reply.mutable_nickname(3), ' ', '\n'); // a forged phone can send this
    for (const int head : {9, 0, 10, 3})
        reply.add_headimage(head);
    for (const int score : {2'147'483'647, 900, 800, 700})
        reply.add_score(score);
    for (int64_t account = 1; account <= 6; ++account)
        reply.add_accountids(account);
    const std::vector<RankEntry> entries = readRanking(reply);
    // Five names, four heads, four scores and six accounts make four entries, so the shortest list
    // decides. The loop below indexes up to entry 3 and relies on this.
    ASSERT_EQ(entries.size(), 4);

    // Heads 0 and 10 fall back to picture 1, while 9 and 3 are kept.
    const char* const heads[] = {"icon/headimg/9.png", "icon/headimg/1.png", "icon/headimg/1.png",
                                 "icon/headimg/3.png"};
    for (int rank = 1; rank <= 4; ++rank) {
        Node& row = *root().add(machine.layouts.make("ui/enterLevel/enterLevelUI_rankIdle.csb"));
        Node& player = part(row, "rank_idle");
        showInRow(player, rank, entries[rank - 1]);
        EXPECT_EQ(headPicture(entries[rank - 1].headImage), heads[rank - 1]);
        EXPECT_EQ(part(player, "rankIcon").isVisible(), rank <= 3);
        EXPECT_EQ(part(player, "rannnum").isVisible(), rank > 3);
        const std::string shown = part<Label>(player, "name").text();
        // The crown is dropped from a name, and a name with nothing but a space left becomes
        // Player.
        if (rank < 4)
            EXPECT_EQ(shown, std::vector({"Mia", "Player", "小石头"})[rank - 1]);
        else
            EXPECT_TRUE(shown.ends_with("...") && longName.starts_with(shown.substr(0, shown.size() - 3)))
                << shown;
    }
}

} // namespace
