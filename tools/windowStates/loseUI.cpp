/*
 * Puts the window of a lost game over a real level or infinite run, with different reasons for the
 * loss, prices, bag contents and rankings. A state first changes the shared shop, bag or phone;
 * then lose, rank or offerFilm opens the level, adjusts the arguments of the running scene and
 * pushes the window. The order matters, because the window gets no arguments and has to find
 * everything in place.
 */
#include "app/ui/game/loseUI.h"
#include "app/attempt/gameArgs.h"

#include "app/config/itemConfig.h"
#include "app/config/levelConfig.h"
#include "app/game/levels/levelDesign.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/network/rpcService.h"
#include "app/scenes/game/gameScene.h"
#include "app/screens/uiManager.h"
#include "engine/engine.h"
#include "engine/phone/phone.h"
#include "messages/client2server.pb.h"
#include "tools/windowStates/windowStates.h"

namespace {

constexpr int LEVEL = 12;

// The first goal is marked as reached, so the list mixes a finished goal with unfinished ones.
std::vector<Goal> someGoals() {
    std::vector<Goal> goals{Goal({.type = GoalType::JEWEL, .num = 20, .color = ElementColor::RED}),
                            Goal({.type = GoalType::ICE, .num = 4}), Goal({.type = GoalType::PIG, .num = 2}),
                            Goal({.type = GoalType::SNOW, .num = 118})};
    goals[0].setRemainNum(0);
    return goals;
}

void give(std::string_view codename, int count) {
    receiveItems(newBagItem({{itemConfig().idEnum(codename), count}}, ItemEvent::LEVEL_SUCCESS));
}

// Sets whether an advertisement can be shown.
void setFilm(bool isReady) {
    engine().phone.define("hasAds", [=](const Phone::Call& call) { call.reply(isReady ? "true" : "false"); });
}

// prepare runs after the default goals are set, so a state can replace them, as the one with a
// missing score does. The arguments belong to the running scene and are therefore fetched only
// after openLevelBelow.
void lose(int levelId, const std::function<void(GameArgs&)>& prepare = {}) {
    setFilm(false);
    openLevelBelow(makeLevelArgs(levelId));
    GameArgs& args = *GameScene::running()->args;
    args.goals = someGoals();
    if (prepare)
        prepare(args);
    uiManager().pushUi<LoseUI>();
}

// Returns the shop's own row, so a change to it changes the price in the shop. The row must exist,
// so this cannot be called once the shop list is cleared.
SellConfig& priceOfSteps() {
    const int steps = itemConfig().idEnum("jia5Bu");
    return *std::ranges::find_if(shopHelper().item, [=](const SellConfig& row) {
        return row.itemId == steps && row.storeType == StoreType::IN_GAME;
    });
}

// Sets the answer to the request for the ranking. With 0 others, only the player is in it.
void rank(int myRank, int others) {
    rpcService().standIn = [=](const RpcService::Question& question) {
        auto* const reply = dynamic_cast<clientToServerMsg::InfiniteModeRankResponse*>(question.reply.get());
        if (!reply)
            return;
        // Scores fall by 1000 a place, from 1'999'000 for place 1 to 1'900'000 for place 100.
        for (int place = 1; place <= others; ++place) {
            reply->add_accountids(place);
            reply->add_nickname(place % 2 ? "Maximilian of the Valley" : "小石头");
            reply->add_headimage(place);
            reply->add_score(2'000'000 - place * 1000);
        }
        reply->set_myrank(myRank);
        // A rank inside the list gets the score of its row: rank 5 of 100 has 1'995'000. Rank 150
        // lies behind all 100 rows and gets 400.
        reply->set_myscore(myRank <= others ? 2'000'000 - myRank * 1000 : 400);
        // The answer is put off by 0.3 seconds on the running scene, so it does not come within
        // the request itself.
        GameScene::running()->life.delayCall(0.3, question.answer);
    };
    setFilm(false);
    openLevelBelow(makeInfiniteArgs());
    GameScene::running()->args->exitArgs.numLevels = 7;
    uiManager().pushUi<LoseUI>();
}

void offerFilm() {
    setFilm(true);
    openLevelBelow(makeLevelArgs(LEVEL));
    GameScene::running()->args->goals = someGoals();
    // Comes directly before the window, since a random number drawn in between would use up the
    // one that was picked.
    letChanceOfferFilm();
    uiManager().pushUi<LoseUI>();
}

} // namespace

// Tries the seeds 1, 2, 3 and so on until the first number drawn from 1 to 100 is at most 10,
// which about one seed in ten gives.
void letChanceOfferFilm() {
    uint64_t seed = 0;
    do
        engine().random.reseed(++seed);
    while (engine().random.integer(1, 100) > 10);
    // The test draw has used up the number, so the same seed is set again and the next draw
    // repeats it.
    engine().random.reseed(seed);
}

WindowStates loseStates() {
    return {
        {"no steps left, for gold", [] { lose(LEVEL); }},
        {"a score is missing, at a discount",
         [] {
             priceOfSteps().discount = 70;
             priceOfSteps().realPrice = 12345;
             lose(LEVEL,
                  [](GameArgs& args) { args.goals = {Goal({.type = GoalType::SCORE, .num = 128000})}; });
         }},
        {"from the bag, for a day",
         [] {
             give("jia5Bu", 2);
             give("jia5BuXianShi", 1);
             lose(LEVEL);
         }},
        {"a film", offerFilm},
        {"two ways to pay",
         [] {
             offerTwoWaysToPay("jia5Bu");
             lose(LEVEL);
         }},
        {"nothing to offer",
         [] {
             shopHelper().item.clear();
             lose(LEVEL);
         }},
        {"a vine at the top, in a hidden level",
         [] { lose(HIDE_LEVEL_ID_START + 5, [](GameArgs& args) { args.isVinesGrowTop = true; }); }},
        {"no poison left, from the bag",
         [] {
             give("houTui", 99);
             lose(LEVEL, [](GameArgs& args) { args.isPoison = true; });
         }},
        {"a dead board", [] { lose(LEVEL, [](GameArgs& args) { args.isLevelDead = true; }); }},
        {"voyage, fifth", [] { rank(5, 100); }},
        {"voyage, far behind", [] { rank(150, 100); }},
        {"voyage, first", [] { rank(1, 3); }},
        {"voyage, alone, two ways to pay",
         [] {
             offerTwoWaysToPay("jia5Bu");
             rank(1, 1);
         }},
        {"voyage, without a network", [] { rank(0, 0); }},
    };
}
