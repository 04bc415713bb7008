// Tests the windows around infinite runs. The test answers in the server's place.
#include "app/attempt/gameArgs.h"
#include "app/config/infiniteModeConfig.h"
#include "app/config/itemConfig.h"
#include "app/models/account/accountInfo.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/friends/friendHelper.h"
#include "app/network/rpcService.h"
#include "app/scenes/main/mainScene.h"
#include "app/ui/game/enterInfiniteModeUI.h"
#include "app/ui/infiniteMode/chooseHelperUI.h"
#include "app/ui/infiniteMode/gameOverUI.h"
#include "engine/controls/listView.h"
#include "engine/controls/tickBox.h"
#include "messages/client2server.pb.h"
#include "tests/app/scenes/game/levelTest.h"

using namespace clientToServerMsg;

namespace {

// A function in place of the network notes each question and answers it from the messages kept in
// this class. So a test first fills those messages, then opens the window that asks for them, and
// finally reads the window or the questions sent. Answers of one chosen method can be held back
// and delivered later, to show what happens when the player has moved on in the meantime. The
// helpers for text, buttons and lists work on whichever window is on top.
class VoyageTest : public LevelTest {
protected:
    VoyageTest() {
        rpcService().standIn = [this](const RpcService::Question& question) {
            // Noted before it is answered, so `sent` also finds questions that are still waiting
            // and those that want no reply.
            asked.push_back(question);
            if (question.method.name == slow)
                late.push_back(question);
            else if (question.reply)
                answer(question);
        };
        run.set_errorcode(0);
    }

    void answer(const RpcService::Question& question) {
        // There is one descriptor for each message type, so comparing the pointers finds the
        // prepared message of the right type. A reply of another type stays as it is, but the
        // asker is still told that it has come.
        for (const google::protobuf::Message* known : std::initializer_list<const google::protobuf::Message*>{
                 &run, &ranking, &award, &invited, &friends})
            if (known->GetDescriptor() == question.reply->GetDescriptor())
                question.reply->CopyFrom(*known);
        question.answer();
    }
    void answerLate() {
        // Reset first, so that questions asked in response are answered at once. The list is
        // emptied before the loop because an answer may lead to new questions, which must not
        // change the list that is being walked.
        slow = "";
        for (const RpcService::Question& question : std::exchange(late, {}))
            answer(question);
    }

    // The last message of this kind.
    template <typename Message>
    const Message& sent(const RpcName& method) {
        // Searches from the end, since a test may cause the same question several times. The
        // caller must name the type that belongs to the method, as the cast below doesn't check
        // it.
        const auto found =
            std::find_if(asked.rbegin(), asked.rend(), [&](const RpcService::Question& question) {
                return question.method.name == method.name;
            });
        static const Message NONE;
        EXPECT_NE(found, asked.rend()) << method.name;
        return found == asked.rend() ? NONE : static_cast<const Message&>(*found->request);
    }

    // The window asks the server when it opens, so the answers must be ready before this call.
    // Windows that the home screen has opened by itself are removed first, or they could lie on
    // top or remain below.
    void openHarbour() {
        sceneManager().openScene<MainScene>({});
        pass(1);
        uiManager().clean();
        uiManager().pushUi<EnterInfiniteModeUI>();
        pass(1);
    }
    // Looks in the top window, so the same path can mean another part once a further window has
    // opened.
    template <typename Part = Node>
    Part& inWindow(const std::string& path) {
        return part<Part>(uiManager().getTopUI().ui->view(), "panel/" + path);
    }
    std::string text(const std::string& path) { return inWindow<Label>(path).text(); }
    bool isOpen(std::string_view window) { return uiManager().getTopUI().moduleName == window; }
    // Hides the function of the same name in LevelTest, which has to be called with its class name
    // to reach the buttons of the scene.
    void press(const std::string& path) { touchWindow("panel/" + path); }

    // The fields are parallel lists: the entries at the same index make up one player. One value
    // must go into each, even an empty name.
    void addPlayer(int64_t accountId, int score, const std::string& name = "Mia") {
        ranking.add_accountids(accountId);
        ranking.add_nickname(name);
        ranking.add_headimage(2);
        ranking.add_score(score);
    }
    // Friends get the numbers from 1 on, and friend n adds 5 n percent: friend 4 adds 20. The
    // answers are filled before sync, which fetches the list of friends.
    void befriend(int count) {
        for (int id = 1; id <= count; ++id) {
            friends.add_info()->set_accountid(id);
            run.add_accountids(id);
            run.add_additions(id * 5);
        }
        friendHelper().sync();
        pass(0.1);
    }

    std::vector<RpcService::Question> asked, late;
    // A view doesn't own its text, so it must be set to a name that lives on, such as those of the
    // rpc constants.
    std::string_view slow; // the method whose answers wait for `answerLate`
    InfiniteModeResponse run;
    InfiniteModeRankResponse ranking;
    AwardResponse award;
    InfiniteModeInviteResponse invited;
    GetFriendInfoResponse friends;
};

// ---- The harbour ----

TEST_F(VoyageTest, TheDaysAwardFollowsTheMapsFinished) {
    // The expected number is read from the configuration, so other awards don't break the test.
    // Maps count from 1 and the table from 0: with 2 taken and 3 finished, map 3 is shown with
    // awards[2]. Finished maps beyond the table and negative numbers must not lead outside it.
    const std::vector<int>& awards = infiniteModeConfig()->dayAward;
    const int all = static_cast<int>(awards.size());
    const struct {
        const char* what;
        int got, most;
        int shown; // the map whose award is shown, or 0
        bool isReady;
        const char* tips;
    } cases[] = {
        {"none yet", 0, 0, 1, false, "Finish map 1"},
        {"one waits", 2, 3, 3, true, "Map 3 is done!"},
        {"the last one is taken", all, all, all, false, "All collected!"},
        {"beyond the table", 2, all + 50, 3, true, "Map 3 is done!"},
        {"more taken than there were", 4, 3, 0, false, "Finish map 4"},
        {"impossible numbers", -7, -7, 1, false, "Finish map 1"},
    };
    for (const auto& [what, got, most, shown, isReady, tips] : cases) {
        SCOPED_TRACE(what);
        // Both numbers are set before the harbour opens again, because it asks for them then.
        run.set_dayawardgot(got);
        run.set_dayawardmax(most);
        openHarbour();
        const auto& holder = inWindow("rewardDaily/award");
        ASSERT_EQ(holder.children().size(), shown ? 1u : 0u);
        if (shown)
            EXPECT_EQ(part<Label>(*holder.children().front(), "count").text(),
                      "x" + std::to_string(awards[static_cast<size_t>(shown) - 1]));
        EXPECT_EQ(inWindow<Button>("rewardDaily/button").isEnabled(), isReady);
        EXPECT_EQ(text("rewardDaily/tips"), tips);
    }
}

TEST_F(VoyageTest, AnAwardComesOnceAndCanBeAskedForAgain) {
    run.set_dayawardmax(2);
    commonMessage::Item& leaves = *award.add_awarditems();
    leaves.set_itemid(itemConfig().idEnum("lvYeZi"));
    leaves.set_count(50);
    award.set_orderid("7-1");
    playerInfo().record.needServerData = false;
    // The first attempt is refused. The button must become usable again and the silver stay as it
    // was, or the award would be lost to the player.
    award.set_errorcode(static_cast<int>(ErrorCode::NOT_AVAILABLE));
    openHarbour();
    const int silver = getSilver();
    press("rewardDaily/button");
    pass(0.2);
    EXPECT_TRUE(inWindow<Button>("rewardDaily/button").isEnabled()) << "refused";
    EXPECT_EQ(getSilver(), silver);

    award.clear_errorcode();
    press("rewardDaily/button");
    // The second press comes while the first is still being dealt with. The silver may rise by 50
    // once, not by 100, and the window goes on to map 2, the second of the two finished.
    press("rewardDaily/button");
    pass(0.5);
    press("btnClose"); // has no effect while the leaves are flying
    pass(1);
    EXPECT_TRUE(isOpen(EnterInfiniteModeUI::modulePath));
    EXPECT_EQ(text("rewardDaily/tips"), "Map 2 is done!");
    EXPECT_EQ(getSilver(), silver + 50);
    // Now the leaves have arrived, and the same button that had no effect before closes the
    // window.
    pass(3);
    press("btnClose");
    pass(1);
    EXPECT_TRUE(uiManager().isUiEmpty());
}

TEST_F(VoyageTest, TheWeeksAwardFollowsTheRank) {
    const auto& bands = infiniteModeConfig()->weekAward;
    // Written as the label shows it, so that the amounts come from the configuration.
    const auto gold = [&](size_t band) { return "x" + std::to_string(bands[band].gold); };
    const size_t last = bands.size() - 1;
    const struct {
        // A band reaches down to its toRank. If the third band ended at rank 10, rank 14 would lie
        // in the fourth, and 14 - 10 = 4 places would lead to the third. One place behind the last
        // band there is no award yet, and rank 0 stands for a player without a rank.
        int rank, score;
        std::string now; // empty for no award
        std::string next;
        const char* way;
    } cases[] = {
        {bands[2].toRank + 4, 4000, gold(3), gold(2), "Climb 4 more for:"},
        {1, 4000, gold(0), "", ""},
        {bands[last].toRank + 1, 4000, "", gold(last), "Climb 1 more for:"},
        {0, 0, "", gold(last), "Set sail once, and this can be yours:"},
    };
    for (const auto& [rank, score, now, next, way] : cases) {
        SCOPED_TRACE(rank);
        ranking.set_myrank(rank);
        ranking.set_myscore(score);
        openHarbour();
        // Inside this loop the name hides the message of the class. An empty holder gives an empty
        // text, which is how the table writes "no award".
        const auto award = [this](const std::string& place) {
            const Node& holder = inWindow(place);
            return holder.children().empty() ? "" : part<Label>(*holder.children().front(), "count").text();
        };
        EXPECT_EQ(award("rewardWeekly/award"), now);
        EXPECT_EQ(inWindow("nextWeeklyAward/tips").isVisible(), rank == 1);
        EXPECT_EQ(inWindow("nextWeeklyAward/text").isVisible(), rank != 1);
        // The first place has nothing above it, so the texts about the next award are hidden and
        // not compared.
        if (rank != 1) {
            EXPECT_EQ(award("nextWeeklyAward/award"), next);
            EXPECT_EQ(text("nextWeeklyAward/text"), way);
        }
        EXPECT_EQ(inWindow("rankSelf/tips").isVisible(), rank == 0);
    }
}

TEST_F(VoyageTest, WithoutAServerThePlayerSailsByTheGamesOwnMaps) {
    // The two replies are of different types, so the error is set by the name of its field. The
    // field must exist and be an int32, or reflection would abort the test.
    for (auto* const reply : std::initializer_list<google::protobuf::Message*>{&run, &ranking})
        reply->GetReflection()->SetInt32(reply, reply->GetDescriptor()->FindFieldByName("errorCode"),
                                         static_cast<int>(ErrorCode::IO_ERROR));
    openHarbour();
    EXPECT_EQ(text("rewardDaily/timelimit"), "00:00:00");
    EXPECT_TRUE(inWindow<ListView>("lists/rankFriends").items().empty());
    // The failed answers must not hold the player back: the run starts with the configuration that
    // the game brings along.
    press("btnStart");
    waitForRound();
    EXPECT_TRUE(scene().isInfiniteMode);
    EXPECT_EQ(scene().infiniteModeConfig, infiniteModeConfig());
}

// ---- Who comes along ----

TEST_F(VoyageTest, OnlyThreeFriendsComeAlongAndOnlyThoseWhoAgree) {
    befriend(5);
    // It gets no addition either, so the list of players is longer than the list of additions. The
    // window must show five rows, not six.
    run.add_accountids(99); // this player isn't a friend
    invited.add_accountids(3);
    invited.add_accountids(4);
    openHarbour();
    // Friends count from 1 and rows from 0. A row that doesn't exist throws an exception instead
    // of reading beyond the list.
    const auto isTicked = [this](size_t friendNumber) {
        const auto& rows = inWindow<ListView>("friends").items();
        return part<TickBox>(*rows.at(friendNumber - 1), "row/select").isTicked();
    };
    const auto tickFriend = [this](size_t friendNumber) {
        const Node& box = part(*inWindow<ListView>("friends").items().at(friendNumber - 1), "row/select");
        // Touches the middle of the box, converted from its own coordinates to those of the
        // screen.
        touch(box.pointToWorld({box.size().width / 2, box.size().height / 2}));
    };
    press("help/2/back");
    pass(1);
    ASSERT_TRUE(isOpen(ChooseHelperUI::modulePath));
    EXPECT_EQ(inWindow<ListView>("friends").items().size(), 5u);
    EXPECT_TRUE(isTicked(1) && isTicked(2) && isTicked(3));
    tickFriend(4);
    EXPECT_FALSE(isTicked(4)) << "the boat is full";
    press("btnClose");
    pass(1);
    EXPECT_TRUE(inWindow("help/1/add").isVisible()) << "nothing was confirmed";

    press("help/1/back");
    pass(1);
    // The order matters: three are already chosen, so the first must leave before the fourth finds
    // a seat. The choice is then 2, 3 and 4.
    tickFriend(1);
    tickFriend(4);
    press("btnConfirm");
    pass(1);
    for (const auto* place : {"help/1/headImage", "help/2/headImage", "help/3/headImage"})
        EXPECT_TRUE(inWindow(place).isVisible());
    press("btnStart");
    waitForRound();
    // Three were asked, but the server names just 3 and 4 as willing. So two helpers sail, and the
    // second is friend 4 with an addition of 4 * 5 = 20.
    EXPECT_THAT(sent<InfiniteModeInviteRequest>(rpc::infiniteModeInviteRequest).accountids(),
                testing::ElementsAre(2, 3, 4));
    const std::vector<Helper>& helpers = *scene().args->enterArgs.friendsChosen;
    ASSERT_EQ(helpers.size(), 2u);
    EXPECT_EQ(helpers[0].accountId, 3);
    EXPECT_EQ(helpers[1].addition, 20);
}

TEST_F(VoyageTest, LateAnswersReachTheirOwnHarbour) {
    befriend(3);
    for (const int64_t id : {1, 2, 3})
        invited.add_accountids(id);
    // The harbour's own question stays open, so the window for choosing helpers opens before it is
    // known who can come.
    slow = rpc::infiniteModeRequest.name;
    openHarbour();
    press("help/1/back");
    pass(1);
    EXPECT_TRUE(inWindow<ListView>("friends").items().empty());
    answerLate();
    pass(0.1);
    EXPECT_EQ(inWindow<ListView>("friends").items().size(), 3u) << "the window has asked again";
    press("btnConfirm");
    pass(1);

    slow = rpc::infiniteModeInviteRequest.name;
    press("btnStart");
    // Waits just until the scene has its arguments, not for the round, because the next harbour
    // must open while the invitation is still unanswered.
    waitFor([] { return GameScene::running() && GameScene::running()->args; });
    const GameArgsPtr args = scene().args;
    // The new harbour works on the same arguments. An answer to the old invitation would therefore
    // find them and add helpers to a voyage that they were not asked for.
    uiManager().pushUi<EnterInfiniteModeUI>({args}); // as "Start again" does
    pass(1);
    ASSERT_EQ(late.size(), 1u);
    answerLate();
    EXPECT_TRUE(args->enterArgs.friendsChosen->empty()) << "they were asked for the voyage that has ended";
}

TEST_F(VoyageTest, FriendsComeAlongThoughTheirAnswerTakesHalfAMinute) {
    befriend(1);
    invited.add_accountids(1);
    openHarbour();
    press("help/1/back");
    pass(1);
    press("btnConfirm");
    pass(1);
    slow = rpc::infiniteModeInviteRequest.name;
    press("btnStart");
    waitForRound();
    // Here no new harbour has opened, so even an answer after this long wait belongs to the
    // running voyage and must be accepted.
    machine.advance(30);
    answerLate();
    EXPECT_EQ(scene().args->enterArgs.friendsChosen->size(), 1u);
}

// ---- The end of a run ----

TEST_F(VoyageTest, TheResultCountsTheHelpersAndTheWayUp) {
    const int64_t self = accountInfo().getAccountId();
    // The additions are summed before rounding down: 10 with three times 5 percent is 11.5 and
    // gives 11, while rounding each half by itself would give 10 or 13. A record compares the
    // score without helpers: in that case 10 doesn't beat 10, though the final score is 11. A rise
    // needs a better rank than before, a rank other than 0 and the player's own entry in the list.
    const struct {
        const char* what;
        int score;
        std::vector<int> additions;
        int finalScore;
        int oldScore, oldRank, newRank;
        bool isListed, isRecord, isUp;
    } cases[] = {
        {"rounded down once", 201, {10, 15}, 251, 500, 3, 3, true, false, false},
        {"three halves", 10, {5, 5, 5}, 11, 10, 999999, 2, true, false, true},
        {"a record of one's own", 900, {}, 900, 800, 4, 2, true, true, true},
        {"not in the list", 900, {}, 900, 800, 4, 2, false, true, false},
        {"without a rank", 900, {}, 900, 800, 4, 0, true, true, false},
    };
    open(makeInfiniteArgs());
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // All cases share one scene, its arguments and this answer. Whatever a case doesn't
        // replace would leak into the next one, so the lists are emptied and the numbers set anew.
        ranking.Clear();
        // A player without a name appears as "Friend" with the account number. The player's own
        // entry is named "somebody" but must read "You".
        addPlayer(501, 5000, "");
        addPlayer(each.isListed ? self : 502, 4000, "somebody");
        ranking.set_myrank(each.newRank);
        ranking.set_myscore(4000);
        GameArgs& args = *scene().args;
        args.exitArgs = {.remainStep = 2, .score = each.score, .numLevels = 1};
        args.enterArgs.myScore = each.oldScore;
        args.enterArgs.myRankInFriends = each.oldRank;
        args.enterArgs.friendsChosen->clear();
        for (const int addition : each.additions)
            args.enterArgs.friendsChosen->push_back({.accountId = 1, .addition = addition});
        uiManager().pushUi<GameOverUI>();
        pass(0.1);
        EXPECT_EQ(uiManager().getTopUI().ui->view().children().size(), 1u) << "all comes with the panel";
        pass(4);
        EXPECT_EQ(text("score"), std::to_string(each.finalScore));
        EXPECT_EQ(inWindow("newRecord").isVisible(), each.isRecord);
        EXPECT_EQ(inWindow("rankUp").isVisible(), each.isUp);
        // Two messages leave with different scores: this one carries the score with the helpers'
        // additions, the one about leaving the run carries the score as played. With 201 played
        // and 25 percent added, they are 251 and 201.
        const auto& finished = sent<InfiniteModeWin>(rpc::infiniteModeWinRequest);
        EXPECT_EQ(finished.level(), 0);
        EXPECT_EQ(finished.score(), each.finalScore);
        const auto& left = sent<ExitInfiniteMode>(rpc::exitInfiniteMode);
        EXPECT_EQ(left.gameresult(), static_cast<int>(GameResult::LOSE));
        EXPECT_EQ(left.score(), each.score);
        EXPECT_EQ(left.level(), 1);
        const auto& cards = inWindow<ListView>("ranking/rankList").items();
        ASSERT_EQ(cards.size(), 2u);
        EXPECT_EQ(part<Label>(*cards[0], "card/name").text(), "Friend 501");
        EXPECT_EQ(part<Label>(*cards[1], "card/name").text(), each.isListed ? "You" : "somebody");
        // Closed before the next case, so that its result is not laid over this one.
        uiManager().popUi();
        pass(1);
    }

    ranking.Clear();
    // The score of the last case, 900, is still in place and beats the old 800. Without a ranking,
    // though, no rise is shown and the remembered score must stay.
    ranking.set_errorcode(static_cast<int>(ErrorCode::NOT_AVAILABLE));
    scene().args->enterArgs = {.myScore = 800, .myRankInFriends = 4};
    uiManager().pushUi<GameOverUI>();
    pass(4);
    EXPECT_FALSE(inWindow("rankUp").isVisible());
    EXPECT_EQ(scene().args->enterArgs.myScore, 800);
}

TEST_F(VoyageTest, FromTheResultTheHarbourLeadsBackToSeaOrHome) {
    open(makeInfiniteArgs());
    // Kept to compare later: the next run has to go on with the same object, not with a copy.
    const GameArgsPtr args = scene().args;
    args->exitArgs = {.score = 100, .numLevels = 1};
    uiManager().pushUi<GameOverUI>();
    pass(1);
    press("btnStart");
    pass(1);
    ASSERT_TRUE(isOpen(EnterInfiniteModeUI::modulePath));
    // The harbour lies above the result. Starting from it must close both, or the result would
    // cover the new run.
    press("btnStart");
    pass(1);
    waitForRound();
    EXPECT_TRUE(uiManager().isUiEmpty()) << "the result has closed, too";
    EXPECT_EQ(scene().args, args);

    pass(3);
    // The button belongs to the scene, not to a window, so the function of the base class is
    // needed. The next press goes to the window that it opens.
    LevelTest::press("returnButton");
    pass(1);
    press("replay");
    pass(1);
    ASSERT_TRUE(isOpen(EnterInfiniteModeUI::modulePath)) << "the pause leads there, too";
    // This harbour was opened out of a run, so closing it must lead to the home screen and not
    // back into the level.
    press("btnClose");
    waitFor([] { return sceneManager().currentModulePath() == MainScene::modulePath; });
}

} // namespace
