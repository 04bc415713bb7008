/*
 * Defines the states of the window that comes before a level. Each one prepares the player's
 * progress, bag and friends, and opens the window last. Some then touch the screen by delayed
 * calls, which run only while the engine advances after the state has returned. The friends come
 * from a function that answers in place of the server.
 */
#include "app/ui/game/enterLevelUI.h"
#include "app/attempt/gameArgs.h"

#include "app/config/itemConfig.h"
#include "app/models/account/accountInfo.h"
#include "app/models/account/playerInfo.h"
#include "app/models/bag/strengthHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/network/rpcService.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"
#include "tools/windowStates/oddPlayers.h"
#include "tools/windowStates/windowStates.h"

namespace {

// From now on, the server answers with this many friends, and with the player, who has won the level.
void answerWithFriends(int count) {
    std::vector<RankedPlayer> players{{accountInfo().getAccountId(), "Maximilian", 3, 51000}};
    // The player is already in the list, so it may grow to one more than `count`. With 0, the
    // player stays alone. With 100, there are 101 entries if there are enough odd players.
    for (const auto& player : oddPlayers())
        if (std::ssize(players) <= count)
            players.push_back(
                {player.accountid(), player.nickname(), player.headimage(), levelScoreOf(player, 12)});
    rpcService().standIn = [players](const RpcService::Question& question) {
        if (auto* const ranking =
                dynamic_cast<clientToServerMsg::GetFriendLevelRankResponse*>(question.reply.get())) {
            // Emptied first, so that the ranking holds these players and no others.
            ranking->Clear();
            tellRanking(players, *ranking);
        }
        if (question.reply)
            question.answer();
    };
}

// Wins this level alone, without those before it.
void pass(int levelId) {
    levelInfo().win(levelId, 3, 20000);
}

void open(int levelId) {
    uiManager().pushUi<EnterLevelUI>({makeLevelArgs(levelId)});
}

// Pulls the panel up with a finger, once the window has appeared.
void pullUp() {
    // The finger goes down at height 260 and moves in steps to 360, so that the window sees a drag
    // and not a tap. The call belongs to the life of the scene.
    sceneManager().getCurrentScene()->life.delayCall(0.6, [] {
        Touches& touches = engine().touches;
        touches.begin(*engine().stage.running(), 1, {360, 260});
        for (const double height : {270.0, 300.0, 360.0})
            touches.move(1, {360, height});
        touches.end(1, {360, 360});
    });
}

// Taps a little after the window has appeared, since the button has to be in place by then.
void start() {
    tapLater(0.7, {360, 480});
}

} // namespace

WindowStates enterLevelStates() {
    return {
        {"a newcomer, offline",
         [] {
             pass(3);
             open(4);
         }},
        {"a hundred friends, little silver",
         [] {
             pass(21);
             playerInfo().record.silver = 11000;
             // Takes away the items that a new player has, so that the bag is empty.
             playerInfo().record.items.clear();
             answerWithFriends(100);
             open(22);
         }},
        {"the friends",
         [] {
             pass(21);
             answerWithFriends(100);
             open(24);
             pullUp();
         }},
        {"items in the bag, no friends, energy without end",
         [] {
             pass(30);
             receiveItems(newBagItem({{itemConfig().idEnum("jia3Bu"), 4},
                                      {itemConfig().idEnum("chongPaiXianShi"), 12},
                                      {itemConfig().idEnum("shengChengZhaDan"), 999}},
                                     ItemEvent::LEVEL_SUCCESS));
             // An hour of endless energy, in seconds.
             strengthHelper().setUnlimitStrengthRemainTime(3600);
             answerWithFriends(0);
             open(10005);
         }},
        {"energy flies in",
         [] {
             pass(3);
             open(4);
             start();
         }},
        {"bottles fly in",
         [] {
             // With the energy down to 2 and four bottles in the bag, the same tap shows the
             // bottles and not the energy.
             playerInfo().record.strength = 2;
             receiveItems(newBagItem({{itemConfig().idEnum("xiaoTi"), 4}}, ItemEvent::LEVEL_SUCCESS));
             open(4);
             start();
         }},
        {"after a lost level",
         [] {
             pass(20);
             // The lost level has to be there first, so that the window lies above it.
             openLevelBelow(makeLevelArgs(21));
             open(21);
         }},
    };
}
