// The windows of infinite runs.
#include "app/attempt/gameArgs.h"
#include "app/models/account/accountInfo.h"
#include "app/network/rpcService.h"
#include "app/scenes/game/gameScene.h"
#include "app/screens/uiManager.h"
#include "app/ui/game/enterInfiniteModeUI.h"
#include "app/ui/infiniteMode/chooseHelperUI.h"
#include "app/ui/infiniteMode/gameOverUI.h"
#include "messages/client2server.pb.h"
#include "tools/servers/voyages.h"
#include "tools/windowStates/windowStates.h"

using namespace clientToServerMsg;

namespace {

// Lets the servers' own code answer for a player with this score.
void answer(int score, int maps) {
    const auto accounts = std::make_shared<Accounts>("");
    serverData::Account& account = accounts->logIn("phone", "somebody with friends").account;
    // The made-up account takes the player's own id, so that the servers' code answers about this
    // player.
    account.set_accountid(accountInfo().getAccountId());
    // The day is fixed once for the stored score and the later answers, so that they agree even if
    // midnight passes between them.
    const Day today = Calendar().today();
    voyagesOf(account, today).set_weekscore(score);
    voyagesOf(account, today).set_daymaps(maps);
    rpcService().standIn = [accounts, &account, today](const RpcService::Question& question) {
        Friends friends(*accounts);
        // The type of the reply tells which server function has to fill it. Two requests share
        // InfiniteModeRankResponse, so there the name of the method decides between the ranking of
        // everybody and that of friends.
        if (auto* const run = dynamic_cast<InfiniteModeResponse*>(question.reply.get()))
            tellVoyage(account, today, friends, *run);
        else if (auto* const ranking = dynamic_cast<InfiniteModeRankResponse*>(question.reply.get()))
            if (question.method.name == rpc::infiniteModeRankRequest.name)
                rankEverybody(account, today, *ranking);
            else
                rankFriendsAtSea(account, today, friends, *ranking);
        else if (auto* const award = dynamic_cast<AwardResponse*>(question.reply.get()))
            giveVoyageAward(account, today, *award);
        if (question.reply)
            question.answer();
    };
}

// Opens an infinite run, sets its result along with the score and rank from before it, and only
// then pushes the window, which gets no arguments.
void finishRun(int score, int helpers, int oldScore, int oldRank) {
    openLevelBelow(makeInfiniteArgs());
    GameArgs& args = *GameScene::running()->args;
    args.exitArgs = {.status = ExitStatus::LOSE, .score = score, .numLevels = 5};
    args.enterArgs.myScore = oldScore;
    args.enterArgs.myRankInFriends = oldRank;
    for (int i = 1; i <= helpers; ++i)
        args.enterArgs.friendsChosen->push_back({i, 5 * i, i, "Mia"});
    uiManager().pushUi<GameOverUI>();
}

} // namespace

WindowStates enterInfiniteModeStates() {
    const auto open = [] { uiManager().pushUi<EnterInfiniteModeUI>(); };
    return {
        {"offline", open},
        {"a first look",
         [=] {
             answer(0, 0);
             open();
         }},
        {"an award waits",
         [=] {
             answer(480'000, 3);
             open();
         }},
        {"everybody, and the next band",
         [=] {
             answer(760'000, 19);
             open();
             // The second tap follows the first by 0.1 seconds, so it meets the window as the
             // first one left it.
             tapLater(0.7, {582, 1050});
             tapLater(0.8, {569, 708});
         }},
        {"an award flies",
         [=] {
             answer(480'000, 3);
             open();
             tapLater(0.7, {263, 708});
         },
         2.1},
    };
}

WindowStates chooseHelperStates() {
    return {
        {"nobody yet", [] { uiManager().pushUi<ChooseHelperUI>(); }},
        {"five friends",
         [] {
             const auto helpers = std::make_shared<VoyageHelpers>();
             helpers->friendsCanHelp = {{1, 5, 1, "Mia"},
                                        {2, 10, 2, "小雨"},
                                        {3, 15, 3, "Maximilian of the Valley"},
                                        {4, 5, 4, "Friend 4711"},
                                        {5, 20, 5, "Paloma"}};
             uiManager().pushUi<ChooseHelperUI>({.helpers = helpers});
         }},
    };
}

WindowStates gameOverStates() {
    return {
        {"offline", [] { finishRun(35'200, 0, 90'000, 7); }},
        {"friends help",
         [] {
             // The server side gets the same score as the run, so that the ranking and the window
             // agree. 480'000 is below the old 500'000, so this run is no record.
             answer(480'000, 4);
             finishRun(480'000, 3, 500'000, 2);
         }},
        {"a record, and past others",
         [] {
             // Here 912'000 beats the old 500'000, and the old rank is 60.
             answer(912'000, 8);
             finishRun(912'000, 2, 500'000, 60);
         },
         3.6},
    };
}
