/*
 * Checks the order of the friends list and when a bulletin counts as new. Friends are added and
 * deleted by account id, and the sorted list is read back. Bulletins are handed over as documents,
 * without a network, and compared with the text that was last read.
 */
#include "app/models/friends/friendHelper.h"

#include "app/boot/bootloader.h"
#include "app/boot/environment.h"
#include "app/models/days/bulletinInfo.h"
#include "app/models/models.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

TEST_F(GameTest, FriendsBothWaysComeFirstThenTheFurthest) {
    models().initFromDisk("");
    const auto make = [](int64_t accountId, bool isTwoWay, int level, int stars) {
        return FriendRecord{accountId, "", 1, level, stars, isTwoWay};
    };
    // Friends 2 and 3 share level 5, so the stars decide and 3 comes first.
    friendHelper().addFriend({make(1, false, 90, 9), make(2, true, 5, 8), make(3, true, 5, 11)});
    // Friend 1 is added again and replaces the old entry: level 92 puts it before friend 5 with
    // 91, where 90 would not.
    friendHelper().addFriend({make(4, true, 7, 1), make(5, false, 91, 0), make(1, false, 92, 9)});
    const auto order = [] {
        std::vector<int64_t> accountIds;
        for (const FriendRecord& one : friendHelper().getSortedFriendList())
            accountIds.push_back(one.accountId);
        return accountIds;
    };
    EXPECT_THAT(order(), ElementsAre(4, 3, 2, 1, 5));
    // Account 99 is no friend, and deleting it does nothing.
    friendHelper().deleteFriend({3, 5, 99});
    EXPECT_THAT(order(), ElementsAre(4, 2, 1));
}

TEST_F(GameTest, ABulletinIsNewUntilItWasReadOrHasChanged) {
    const std::string version = bootloader().getVersion().text();
    const auto document = [&](const std::string& text) {
        // The first bulletin belongs to another version and must be passed over.
        return "<all><bulletin versionId=\"0.0.1\">old</bulletin><bulletin versionId=\"" + version + "\">" +
               text + "</bulletin></all>";
    };
    BulletinInfo& bulletin = bulletinInfo();
    bulletin.sync(); // there is no address, which must not cause an error
    EXPECT_FALSE(bulletin.hasNewBulletin());
    bulletin.setDocument(document("a &lt; <b>b</b>"));
    EXPECT_EQ(bulletin.getBulletin(), "a < b");
    EXPECT_TRUE(bulletin.hasNewBulletin());
    bulletin.readBulletin();
    // Without its tags the first text equals the one already read. An empty document keeps the old
    // bulletin.
    for (const std::string& same : {document("a &lt; b"), std::string()}) {
        bulletin.setDocument(same);
        EXPECT_FALSE(bulletin.hasNewBulletin());
        EXPECT_TRUE(bulletin.getBulletin());
    }
    bulletin.setDocument(document("c"));
    EXPECT_TRUE(bulletin.hasNewBulletin());
    // A document that breaks off leaves no bulletin at all, not even the previous one.
    bulletin.setDocument("<all><bulletin");
    EXPECT_FALSE(bulletin.getBulletin());
}

} // namespace
