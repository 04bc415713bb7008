// Tests friends, mail and free energy, from the phone to the servers and back.
#include "app/config/cityConfig.h"
#include "app/config/infiniteModeConfig.h"
#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/days/receiveStrengthHelper.h"
#include "app/models/friends/friendHelper.h"
#include "app/models/friends/mailHelper.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "messages/client2server.pb.h"
#include "tests/app/network/onlineTest.h"
#include "tools/servers/voyages.h"

#include <set>

using namespace clientToServerMsg;

namespace {

class FriendsOnlineTest : public OnlineTest {
protected:
    std::unique_ptr<OnlinePhone> start(const std::string& name, const std::string& socialId = "") {
        Json environment{{"fakeMobileCode", name},
                         {"gsinfoIp", "127.0.0.1"},
                         {"gsinfoPort", servers->loginPort()},
                         {"gcExternalWebPort", servers->webPort()}};
        auto phone = std::make_unique<OnlinePhone>(folder / name, environment);
        phone->logIn(socialId);
        return phone;
    }

    template <typename Request, typename Response>
    static Response ask(OnlinePhone& phone, const RpcMethod<Request, Response>& method,
                        const Request& request) {
        std::optional<Response> answer;
        rpcService().act(method, request, [&](const Response& reply) { answer = reply; });
        // Waiting for an answer that never comes takes time in the game.
        EXPECT_TRUE(phone.waitFor([&] { return answer.has_value(); }, 1.0 / 600));
        return answer.value_or(Response());
    }
    static void fetchMail(OnlinePhone& phone) {
        bool hasCome = false;
        EventBindings events{eventBus()};
        events.bind(eventType::mail_change, [&] { hasCome = true; });
        mailHelper().sync();
        EXPECT_TRUE(phone.waitFor([&] { return hasCome; }));
    }
    static void answerAll(OnlinePhone& phone, MailType type) {
        ProcMailRequest request;
        for (const MailRecord& mail : mailHelper().getMailListByType(type))
            request.add_mailids(mail.mailId);
        request.set_result(static_cast<int>(MailClientOptCode::AGREE));
        ask(phone, rpc::procMailRequest, request);
    }
};

// Whatever happens to the answer, the player must get the goods exactly once.
TEST_F(FriendsOnlineTest, AClaimCountsOnceWhateverFails) {
    settings.lateness = 1000;
    servers = std::make_unique<GameServers>(settings);
    int number = 0;
    for (const Fault fault : {Fault::NONE, Fault::TWICE, Fault::CUT, Fault::SILENT, Fault::LATE}) {
        SCOPED_TRACE(static_cast<int>(fault));
        const std::string player = "player" + std::to_string(++number);
        {
            const auto phone = start(player, player);
            phone->sync();
            fetchMail(*phone);
            const int bottles = getItemCount(itemConfig().idEnum("xiaoTi"));
            const int strength = strengthHelper().getStrength();
            servers->setFault(fault, "receiveStrengthRequest");
            servers->setFault(fault, "procMailRequest");
            ask(*phone, rpc::receiveStrengthRequest, plainRequest());
            answerAll(*phone, MailType::GIVE_STRENGTH);
            servers->setFault(Fault::NONE, "receiveStrengthRequest");
            servers->setFault(Fault::NONE, "procMailRequest");
            if (fault == Fault::LATE) {
                fetchMail(*phone); // without those that were answered
                servers->sendLateAnswers();
            } else
                phone->sync(); // brings the goods if they are still missing
            EXPECT_TRUE(phone->waitFor([&] {
                return getItemCount(itemConfig().idEnum("xiaoTi")) == bottles + 15 &&
                       strengthHelper().getStrength() == strength + 10;
            }));
            EXPECT_EQ(taskInfoStatistics().getRecvStrengthStatistics(), 15);
        } // the game is killed before the phone has confirmed the goods
        const auto phone = start(player, player);
        const int bottles = getItemCount(itemConfig().idEnum("xiaoTi"));
        phone->sync();
        phone->sync();
        EXPECT_EQ(getItemCount(itemConfig().idEnum("xiaoTi")), bottles);
        EXPECT_EQ(strengthHelper().getStrength(), strengthHelper().getMaxStrength() + 10);
    }
}

TEST_F(FriendsOnlineTest, ARefusedClaimBringsAndMarksNothing) {
    const auto phone = start("phone");
    phone->sync();
    const int strength = strengthHelper().getStrength();
    receiveStrengthHelper().setState(true, false);
    servers->setFault(Fault::REFUSED, "receiveStrengthRequest");
    ask(*phone, rpc::receiveStrengthRequest, plainRequest());
    EXPECT_TRUE(receiveStrengthHelper().canReceive());
    EXPECT_EQ(strengthHelper().getStrength(), strength);
}

TEST_F(FriendsOnlineTest, TwoPhonesBecomeFriendsAndHelpEachOther) {
    int64_t first = 0, second = 0;
    {
        const auto phone = start("first");
        phone->sync();
        first = accountInfo().getAccountId();
    }
    {
        const auto phone = start("second");
        playerInfo().record.nickname = "Mia";
        phone->sync();
        second = accountInfo().getAccountId();
        AddFriendRequest request;
        request.add_accountids(first);
        ask(*phone, rpc::addFriendRequest, request);
        ASSERT_TRUE(friendHelper().isFriend(first));
        EXPECT_FALSE(friendHelper().getFriendInfo(first)->isTwoWayFriend);
    }
    {
        const auto phone = start("first");
        fetchMail(*phone);
        ASSERT_EQ(mailHelper().getMailCount(), 1);
        EXPECT_EQ(mailHelper().getMailListByType(MailType::ADD_FRIEND)[0].nickname, "Mia");
        answerAll(*phone, MailType::ADD_FRIEND);
        EXPECT_EQ(mailHelper().getMailCount(), 0);
        ask(*phone, rpc::getFriendInfo, plainRequest());
        ASSERT_TRUE(friendHelper().isFriend(second));
        EXPECT_TRUE(friendHelper().getFriendInfo(second)->isTwoWayFriend);
        const auto whom = ask(*phone, rpc::getFriendListForStrengthRequesst, plainRequest());
        ASSERT_EQ(whom.accountids_size(), 1);
        AskFriendForStrengthRequest request;
        request.add_accountids(second);
        ask(*phone, rpc::askFriendForStrengthRequest, request);
        EXPECT_EQ(ask(*phone, rpc::getFriendListForStrengthRequesst, plainRequest()).accountids_size(), 0);
    }
    {
        const auto phone = start("second");
        fetchMail(*phone);
        answerAll(*phone, MailType::ASK_FOR_STRENGTH);
    }
    const auto phone = start("first");
    fetchMail(*phone);
    EXPECT_EQ(mailHelper().getMailListByType(MailType::GIVE_STRENGTH).size(), 1);
}

// The harbour shows what the player's place will bring. He may come back weeks later.
TEST_F(FriendsOnlineTest, AWeekOfVoyagesBringsThePromisedPrizeOnce) {
    for (const auto& [score, weeks] : {std::pair(0, 1), {1000, 1}, {300'000, 3}, {2'000'000, 1}}) {
        SCOPED_TRACE(score);
        const auto phone = start("player with " + std::to_string(score));
        phone->sync();
        InfiniteModeWin run;
        run.set_score(score);
        rpcService().report(rpc::infiniteModeWinRequest, run);
        const int rank = ask(*phone, rpc::infiniteModeRankRequest, plainRequest()).myrank();
        int promised = 0;
        for (const InfiniteModeConfig::RankBand& band : infiniteModeConfig()->weekAward)
            if (rank >= band.fromRank && rank <= band.toRank)
                promised = band.gold;
        EXPECT_EQ(promised > 0, score > 0);
        const auto mailsAfter = [&](int passed) {
            for (int day = 0; day < 7 * passed; ++day)
                servers->passMidnight();
            fetchMail(*phone);
            return mailHelper().getMailCount();
        };
        EXPECT_EQ(mailsAfter(0), 0);
        EXPECT_EQ(mailsAfter(weeks), promised > 0);
        answerAll(*phone, MailType::GM);
        phone->sync();
        phone->sync();
        EXPECT_EQ(getGold(), promised);
        EXPECT_EQ(mailsAfter(1), 0);
    }
}

// The ranking compares the week's best voyages. So the maps change when it begins anew, and not before.
TEST_F(FriendsOnlineTest, EachWeekBringsOtherMapsAndThreeBringAll) {
    const auto phone = start("player");
    const auto& groups = infiniteModeConfig()->levels;
    std::vector<int> before(groups.size());
    std::set<int> unseen;
    for (const std::vector<int>& group : groups)
        unseen.insert(group.begin(), group.end());
    for (int day = 0; day < 3 * 7; ++day) {
        SCOPED_TRACE(day);
        const bool isNewWeek = ask(*phone, rpc::infiniteModeRankRequest, plainRequest()).myscore() == 0;
        const InfiniteModeResponse run = ask(*phone, rpc::infiniteModeRequest, plainRequest());
        const std::vector<int> maps(run.levelids().begin(), run.levelids().end());
        ASSERT_EQ(maps.size(), groups.size());
        for (size_t i = 0; i < groups.size(); ++i) {
            EXPECT_THAT(groups[i], testing::Contains(maps[i]));
            EXPECT_EQ(maps[i] != before[i], isNewWeek && (day == 0 || groups[i].size() > 1));
            unseen.erase(maps[i]);
        }
        before = maps;
        InfiniteModeWin voyage;
        voyage.set_score(1000);
        rpcService().report(rpc::infiniteModeWinRequest, voyage);
        EXPECT_EQ(ask(*phone, rpc::infiniteModeRankRequest, plainRequest()).myscore(), voyage.score());
        servers->passMidnight();
    }
    EXPECT_THAT(unseen, testing::IsEmpty());
}

// A friend may look at the ranking first, or a run that began in the old week may end in the new one.
TEST(Voyages, AWeekIsSettledBeforeItsScoreIsLost) {
    constexpr Day TODAY{.number = 20'000, .week = 2857};
    constexpr int SCORE = 300'000, NEXT_SCORE = 400'000;
    Accounts accounts("");
    const int64_t friendId = accounts.logIn("friend", "").account.accountid();
    serverData::Account& player = accounts.logIn("player", "").account;
    serverData::Account& other = *accounts.find(friendId);
    (*other.mutable_friends())[player.accountid()] = 1;
    const auto endWeek = [&] {
        player.mutable_voyages()->set_week(TODAY.week - 1);
        player.mutable_voyages()->set_weekscore(SCORE);
    };
    endWeek();
    Friends friends(accounts);
    for (int look = 0; look < 2; ++look) {
        InfiniteModeRankResponse ranking;
        rankFriendsAtSea(other, TODAY, friends, ranking);
        EXPECT_EQ(player.mails_size(), 1);
    }
    endWeek();
    InfiniteModeWin run;
    run.set_score(NEXT_SCORE);
    takeVoyage(player, TODAY, run);
    EXPECT_EQ(player.mails_size(), 2);
    EXPECT_EQ(voyagesOf(player, TODAY).weekscore(), NEXT_SCORE);
}

// His phone may be forged, and ask whom it likes. A mailbox with thousands of mails can't be sent any more.
TEST(Friends, AStrangerCantFillAMailbox) {
    Accounts accounts("");
    const int64_t strangerId = accounts.logIn("stranger", "").account.accountid();
    serverData::Account& player = accounts.logIn("player", "").account;
    serverData::Account& stranger = *accounts.find(strangerId);
    Friends friends(accounts);
    AskFriendForStrengthRequest begging;
    AddFriendRequest offer;
    RemoveFriendRequest removal;
    offer.add_accountids(player.accountid());
    removal.add_accountids(player.accountid());
    for (int times = 0; times < 3; ++times) {
        begging.add_accountids(player.accountid());
        AddFriendResponse response;
        friends.add(stranger, offer, response);
        friends.ask(stranger, 1, begging);
        friends.remove(stranger, removal);
    }
    EXPECT_EQ(player.mails_size(), 1) << "the offer to be friends";

    (*player.mutable_friends())[strangerId] = (*stranger.mutable_friends())[player.accountid()] = 1;
    friends.ask(stranger, 1, begging);
    EXPECT_EQ(player.mails_size(), 2);
    friends.ask(stranger, 2, begging);
    EXPECT_EQ(player.mails_size(), 3);
}

// Older servers kept all mail. So many couldn't be answered at once.
TEST_F(FriendsOnlineTest, AFullMailboxKeepsItsNewestMailAndAllPrizes) {
    const auto phone = start("phone");
    phone->sync();
    servers->visit([](Accounts& accounts) {
        serverData::Account& account = *accounts.all.mutable_accounts(0);
        addMail(account, MailType::GM, 1).mutable_mail()->set_content("a prize");
        for (int time = 1; time <= 10'000; ++time)
            for (const MailType type : {MailType::GIVE_STRENGTH, MailType::ASK_FOR_STRENGTH})
                addMail(account, type, time);
    });
    fetchMail(*phone);
    EXPECT_EQ(mailHelper().getMailListByType(MailType::GM).size(), 1);
    for (const MailType type : {MailType::GIVE_STRENGTH, MailType::ASK_FOR_STRENGTH}) {
        const auto mails = mailHelper().getMailListByType(type);
        ASSERT_GE(mails.size(), 100);
        EXPECT_LE(mails.size(), 500);
        EXPECT_EQ(mails.back().time, 10'000);
        answerAll(*phone, type);
        EXPECT_LT(mailHelper().getMailListByType(type).size(), mails.size());
    }
    EXPECT_GT(getItemCount(itemConfig().idEnum("xiaoTi")), 0);
}

// The phones only tell when they begin a stage.
TEST_F(FriendsOnlineTest, AHouseIsFinishedForFriendsToo) {
    constexpr int HOUSE = 2;
    GetFriendCityInfoRequest request;
    {
        const auto phone = start("builder");
        levelInfo().win(1, 3, 1000);
        phone->sync();
        request.set_accountid(accountInfo().getAccountId());
        ASSERT_GT(cityBuildInfoHelper().updateCityStarNum(1, HOUSE), 0); // long ago, by the servers' clock
        phone->sync();
    }
    const auto phone = start("friend");
    const auto shown = ask(*phone, rpc::getFriendCityInfoRequest, request);
    ASSERT_EQ(shown.cities_size(), 1);
    ASSERT_EQ(shown.cities(0).builds_size(), 1);
    EXPECT_EQ(shown.cities(0).builds(0).level(), 1);
    EXPECT_FALSE(shown.cities(0).builds(0).isbuilding());
    AddFriendRequest adding;
    adding.add_accountids(request.accountid());
    EXPECT_EQ(ask(*phone, rpc::addFriendRequest, adding).info(0).totalcityprogress(),
              cityConfig().getStage(1, HOUSE, 1)->costStar);
}

TEST_F(FriendsOnlineTest, TheNextPlayerFindsNothingOfTheLast) {
    const auto phone = start("phone", "social");
    phone->sync();
    fetchMail(*phone);
    ask(*phone, rpc::getFriendInfo, plainRequest());
    EXPECT_EQ(friendHelper().getFriendList().size(), 60);
    EXPECT_EQ(mailHelper().getMailCount(), 60);
    phone->logIn();
    EXPECT_EQ(friendHelper().getFriendList().size(), 0);
    EXPECT_EQ(mailHelper().getMailCount(), 0);
    fetchMail(*phone);
    EXPECT_EQ(mailHelper().getMailCount(), 0);
}

} // namespace
