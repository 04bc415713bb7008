/*
 * Closes an infinite run: reports it, shows its score with the helpers' bonus, and then the
 * player's rank among friends. onCreated takes the record of the run from the running level, so
 * one must still exist. The methods share this record through args, and the buttons pass it on to
 * the window for the next run. Its myScore is the old best until showRank overwrites it, so
 * showNewRecord must compare before the answer arrives.
 */
#include "app/ui/infiniteMode/gameOverUI.h"

#include "app/attempt/levelResult.h"
#include "app/attempt/runningLevel.h"
#include "app/language/languageConfig.h"
#include "app/network/rpcService.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/sound/sound.h"
#include "app/ui/game/enterInfiniteModeUI.h"
#include "app/ui/infiniteMode/voyageRanking.h"
#include "app/ui/rollNumber.h"
#include "engine/controls/listView.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"

#include <algorithm>

using clientToServerMsg::InfiniteModeRankResponse;

namespace {

constexpr Vec2 BONUS{0, 110}, SCORE{9, 203}; // places on the panel
constexpr double ROLLING = 0.8;

// The points that the helpers add. Only their sum is rounded down.
int bonusOf(const GameArgs& args) {
    // Summed in 64 bits, since score times percent may not fit an int. With a score of 150 and
    // helpers of 5 and 7 percent, 750 + 1050 = 1800 gives 18; rounding each helper down would give
    // 7 + 10 = 17.
    int64_t hundredths = 0;
    for (const Helper& helper : *args.enterArgs.friendsChosen)
        hundredths += int64_t{args.exitArgs.score} * helper.addition;
    return static_cast<int>(hundredths / 100);
}

// Heights are measured from place, and the last leap returns to it at normal size. The negative
// scaleX shows the node mirrored while it is in the air. The turns of 5, -10 and 5 degrees add up
// to 0, so the node ends upright.
Action jump(Vec2 place) {
    const auto leap = [&](double height, double scaleX, double scaleY) {
        return together(moveTo(0.2, place + Vec2{0, height}), scaleTo(0.2, scaleX, scaleY));
    };
    const auto wobble = [](double scale, double degrees) {
        return together(scaleTo(0.05, scale), rotateBy(0.1, degrees));
    };
    return sequence(leap(90, -1.3, 1.3), leap(150, -1.5, 1.5), leap(90, -1.3, 1.3), leap(0, 1, 1),
                    wobble(1.1, 5), wobble(1.15, -10), wobble(1, 5));
}

} // namespace

void GameOverUI::onCreated() {
    args = runningLevel()->getArgs();
    const int bonus = bonusOf(*args);
    // One less than numLevels is reported, as the run ended with a lost level: 5 gives 4. The
    // bonus is added only here; the score in exitArgs stays without it.
    reportFinishedMaps(args->exitArgs.numLevels - 1, args->exitArgs.score + bonus);
    reportLeftRun(args->exitArgs, GameResult::LOSE);
    sound().playEffect("U_victoryend");
    showScore(bonus);
    showNewRecord();
    askForRank();
    for (const auto* button : {"btnBack", "btnStart"})
        pairClickEvent(child(button),
                       [this] { uiManager().pushUi<EnterInfiniteModeUI>({args}, {.hideOld = true}); });
}

void GameOverUI::showScore(int bonus) {
    const int score = args->exitArgs.score;
    auto& label = child<Label>("score");
    label.setText(std::to_string(score));
    if (bonus == 0)
        return;
    const auto added = std::make_shared<Label>(
        languageConfig().getString("infinite_mode_tips_9", bonus),
        TextStyle{
            .size = 48, .color = colorConfig::white, .outline = 4, .outlineColor = colorConfig::oDarkBrown});
    added->setPosition(BONUS);
    added->setScale(0.1);
    // The bonus pops up, waits, flies to the score and vanishes after about 1.7 seconds; only then
    // does the number roll up. removeSelf must stay last, since it takes away the node that runs
    // this sequence.
    child<Node>("panel").add(added)->run(
        sequence(scaleTo(0.01, 1.3), scaleTo(0.1, 1), delay(1.1),
                 together(moveTo(0.4, SCORE), scaleTo(0.4, 0.8)), delay(0.1), hide(),
                 call([=, &label] { rollNumber(label, score, score + bonus, ROLLING); }), removeSelf()));
}

void GameOverUI::showNewRecord() {
    Node& sign = child<Node>("newRecord");
    // The score is compared without the bonus, and equalling the old best isn't a record.
    sign.setVisible(args->exitArgs.score > args->enterArgs.myScore);
    if (!sign.isVisible())
        return;
    sound().playEffect("S_NewRecord");
    sign.run(jump(sign.position()));
    // Runs beside the jump: this one changes only the opacity, the jump only place, scale and
    // rotation.
    sign.run(repeatForever(sequence(delay(1), fadeOut(0.3), fadeIn(0.3), delay(1.6))));
}

// ---- Among friends ----

void GameOverUI::askForRank() {
    child<Node>("rankUp").setVisible(false);
    // If the request fails, the list stays empty and this text still appears.
    child<Node>("nobody").run(appearWhenLate());
    life.ask(rpc::getFriendInfiniteModeRankRequest, plainRequest(),
             [this](const InfiniteModeRankResponse& reply) {
                 if (errorCodeOf(reply) == ErrorCode::SUCCESS)
                     showRank(reply);
             });
}

void GameOverUI::showRank(const InfiniteModeRankResponse& reply) {
    args->enterArgs.myScore = reply.myscore();
    auto& list = child<ListView>("rankList");
    const int ownRank = showRanking(list, readRanking(reply));
    child<Node>("nobody").setVisible(list.items().empty());
    // Scrolls to the player's own card: rank 5 of 20 gives 25 percent. If he isn't listed, rank 1
    // is used. The check for an empty list also prevents a division by zero.
    if (!list.items().empty())
        list.jumpToPercent(100.0 * std::max(ownRank, 1) / static_cast<double>(list.items().size()));
    // The sign needs a real improvement: from rank 5 to 3 it shows, from 3 to 3 it doesn't.
    if (ownRank == 0 || reply.myrank() <= 0 || reply.myrank() >= args->enterArgs.myRankInFriends)
        return;
    Node& sign = child<Node>("rankUp");
    sign.setVisible(true);
    sign.setOpacity(0);
    sign.run(repeatForever(sequence(fadeIn(0.5), fadeOut(0.5))));
}
