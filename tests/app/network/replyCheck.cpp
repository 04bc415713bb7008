#include "app/network/replyCheck.h"

#include "messages/client2server.pb.h"

#include <gtest/gtest.h>

using namespace clientToServerMsg;

namespace {

// Another player's phone may be forged.
TEST(SettleReply, AnOddNameCostsNobodyHisFriends) {
    GetFriendInfoResponse reply;
    FriendInfo& odd = *reply.add_info();
    for (int letter = 0; letter < 5000; ++letter)
        odd.set_nickname(odd.nickname() + "\xE5\xB0\x8F");
    odd.set_totalstar(2'000'000'000);
    odd.set_maxpassedlevelid(-1);
    reply.add_info()->set_nickname("Ann");
    EXPECT_EQ(settleReply(reply), "");
    EXPECT_EQ(odd.nickname().size(), 63u); // whole characters
    EXPECT_EQ(odd.totalstar(), 1'000'000'000);
    EXPECT_EQ(odd.maxpassedlevelid(), 0);
    EXPECT_EQ(reply.info(1).nickname(), "Ann");
}

TEST(SettleReply, LeavesWhatItsReaderUnderstands) {
    GetMailResponse mails;
    mails.add_mail()->set_content(std::string(5000, 'x'));
    GetStoreInfoResponse store;
    store.add_item()->set_limitcount(-1);
    GetNewbieGiftInfoResponse gifts;
    gifts.mutable_info()->set_remainsecondtime(-5);
    SynchronizeResponse levels;
    levels.add_basedlevel()->set_levelid(421);
    for (google::protobuf::Message* const reply :
         std::initializer_list<google::protobuf::Message*>{&mails, &store, &gifts, &levels}) {
        const std::string before = reply->SerializeAsString();
        EXPECT_EQ(settleReply(*reply), "");
        EXPECT_EQ(reply->SerializeAsString(), before);
    }
}

TEST(SettleReply, RefusesWhatCouldGiveOrTakeGoods) {
    SynchronizeResponse reply;
    reply.set_gold(-1);
    EXPECT_EQ(settleReply(reply), "gold: -1");
    reply.set_gold(2'000'000'000);
    EXPECT_EQ(settleReply(reply), "gold: 2000000000");
    reply.clear_gold();
    reply.add_basedlevel()->set_star(4);
    EXPECT_EQ(settleReply(reply), "star: 4");
}

} // namespace
