// The end of a normal level, won or lost.
#include "app/scenes/game/states/gameStates.h"

#include "app/ads/ads.h"
#include "app/attempt/levelResult.h"
#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/elementModels/goods.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/reports/newPlayerLogger.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/scenes/game/gameScene.h"
#include "app/screens/uiManager.h"
#include "app/sdk/bridge.h"
#include "app/sound/sound.h"
#include "app/ui/game/victoryUI.h"
#include "app/ui/infiniteMode/gameOverUI.h"
#include "app/ui/levelEntrance.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/skeleton.h"

#include <algorithm>

namespace {

constexpr double BONUS_AFTER = 0.5;
constexpr double FAILURE = 3; // seconds that the defeat is shown

// The rewards of a win: what was collected on the board, and energy for the first win.
std::vector<AwardItem> makeAwards(const LevelModel& model, bool isFirstWin) {
    std::vector<AwardItem> awards;
    int greenLeaves = 0;
    for (const ElementPtr& element : model.collectedGoods) {
        // The cast isn't checked, so collectedGoods must hold nothing but Goods.
        const auto& goods = static_cast<const Goods&>(*element);
        if (goods.getGoodsType() == GoodsType::GREEN_LEAF)
            greenLeaves += goods.getCount();
        else if (goods.getGoodsType() == GoodsType::GOLDEN_LEAF)
            awards.push_back({.itemId = itemConfig().idEnum("jinYeZiClient"), .cdkey = goods.getCdkey()});
    }
    // Green leaves are summed into one entry at the front, while each golden leaf keeps an entry
    // of its own for its cdkey. Green leaves of 2 and 3 with one golden leaf give two entries, the
    // first with a count of 5.
    if (greenLeaves > 0)
        awards.insert(awards.begin(), {.itemId = itemConfig().idEnum("lvYeZi"), .count = greenLeaves});
    // One, two or three stars give 1, 3 or 5. Without the test for stars, a win with none would
    // give -1.
    if (isFirstWin && model.getStar() > 0)
        awards.push_back({.itemId = itemConfig().idEnum("tiLi"), .count = 2 * model.getStar() - 1});
    return awards;
}

} // namespace

// ---- winNormal ----

void WinNormal::enter(const std::any&) {
    GameScene& level = scene();
    if (level.levelId != 0) {
        // The earlier result has to be read before settleBonus() books this win, because the
        // awards and the exit record depend on how things stood until now.
        const LevelDetail& detail = levelInfo().getLevelDetail(level.levelId);
        wasPassed = LevelInfo::isLevelPassed(detail);
        numLevelFail = detail.failNumBeforeWin;
        numLevelFailAndEscape = detail.failAndEscapeNumBeforeWin;
    }
    taskInfoStatistics().setPassLevelStatistics();
    settleBonus();
    level.display->flights().later(BONUS_AFTER, whileHere([this] { showBanner(); }));
}

void WinNormal::showBanner() {
    Node& flights = scene().display->flights();
    const auto isPraise = [](const NodePtr& shown) { return shown->order() == BoardOrder::PRAISE; };
    // Looks for a word of praise by its order among the board's children, and tries again through
    // the flights layer until none is left.
    if (std::ranges::any_of(attempt().level().getView().children(), isPraise))
        return flights.later(0, whileHere([this] { showBanner(); })); // one word after the other
    animationUtils().playAnimation(animationConfig().get("buShuJiangLiWenZi"),
                                   {.parent = &flights,
                                    .position = {Scene::SIZE.width / 2, Scene::SIZE.height / 2},
                                    .localZOrder = BoardOrder::ENDING},
                                   1, whileHere([this] { playBonus(); }));
}

// The rules already know how the level ends, so the win and its rewards are saved before any of it is shown.
void WinNormal::settleBonus() {
    GameScene& level = scene();
    banner = std::make_shared<BaseCommand>();
    LevelControler& board = *attempt().level().controler;
    // Has to be pushed before winGame(), so that the animations of the bonus queue up behind it.
    // They start when playBonus() finishes the banner, and finish() is called when winGame()
    // reports back.
    board.pushViewCommand(banner); // holds the board's animations until the banner has gone
    board.winGame(attempt().remainRound(), whileHere([this] { finish(); }));
    const LevelModel& model = board.getModel();
    // Stars, score and collected goods are read after winGame(), which has then settled the
    // remaining rounds in the model, even though the player has seen none of it yet.
    awards = makeAwards(model, !wasPassed);
    // The awards are handed over in the same call that books the win. Levels without a number keep
    // no progress, so nothing is saved for them.
    if (level.levelId != 0)
        levelInfo().win(level.levelId, model.getStar(), model.getTotalScore(),
                        newBagItem(awards, ItemEvent::LEVEL_SUCCESS));
}

void WinNormal::playBonus() {
    GameScene& level = scene();
    // Cleared before the banner lets the bonus go, so that the counter starts afresh for it.
    level.comboCounter->reset();
    banner->finish();
    if (level.levelId != 0) {
        newPlayerLogger().logByName("game_victory_bonus_time_" + std::to_string(level.levelId));
        bridge().call("adsSetLevel", {std::to_string(level.levelId)});
    }
    eventBus().dispatch(eventType::normal_game_victory);
}

void WinNormal::finish() {
    GameScene& level = scene();
    ExitArgs& exit = level.args->exitArgs;
    // This replaces the whole record, so the fields below must be set after it. The numbers of
    // failures are the ones from before the win, as enter() kept them.
    exit = level.makeExitArgs(ExitStatus::VICTORY);
    exit.numLevelFail = numLevelFail;
    exit.numLevelFailAndEscape = numLevelFailAndEscape;
    // Only the first win of a level leads on to the next; winning a passed level again doesn't.
    exit.isNextLevel = !wasPassed;
    exit.awardItems = awards;
    ads().showInterstitialBeforeVictory();
    newPlayerLogger().logByName("game_victory_" + std::to_string(level.levelId));
    // The window comes last, when the exit record is complete.
    uiManager().pushUi<VictoryUI>();
}

// ---- lose ----

void Lose::enter(const std::any&) {
    GameScene& level = scene();
    // An infinite run only gets its own window: no loss is recorded and no defeat is shown.
    if (level.isInfiniteMode) {
        uiManager().pushUi<GameOverUI>();
        return;
    }
    // When a player has declined a rescue, the rescue's window has already recorded the loss.
    if (getFromStateName() != "waitInputAtLose")
        recordLoss(*level.args);
    // In this case the board plays its own ending first, and the defeat follows from its callback.
    // Otherwise it is shown at once.
    if (level.args->isVinesGrowTop)
        attempt().level().controler->polluteVines(whileHere([this] { showFailure(); }));
    else
        showFailure();
}

// The dusk stays until the next try: the lost board isn't seen again.
void Lose::showFailure() {
    constexpr auto SKELETON = "skeletons/jieshuye/jieshuye";
    eventBus().dispatch(eventType::normal_game_failure);
    ads().showInterstitialBeforeFailure();
    sound().playEffect("U_failend");
    // One parent holds the dusk and both skeletons, so a single order puts them all above the
    // board, and they are drawn in the order in which they are added.
    const auto show = std::make_shared<Node>();
    scene().display->flights().add(show, BoardOrder::ENDING);
    const auto ground = show->add(std::make_shared<Sprite>("skeletons/jieshuye/dusk.png"));
    // The sprite is given no position, so with its corner as the anchor it spreads from the origin
    // of the layer.
    ground->setAnchor({0, 0});
    const auto failure = show->add(std::make_shared<Skeleton>(SKELETON));
    // The opening plays once, and then the second animation repeats for as long as the picture
    // stays.
    failure->play("fail_kaishi");
    failure->thenLoop("fail_xunhuan");
    show->add(std::make_shared<Skeleton>(SKELETON))->play("xingxing4");
    // The wait runs on the picture itself, so the next try comes 3 seconds after the defeat
    // appears.
    show->run(sequence(delay(FAILURE), call(whileHere([this] {
                           const GameArgsPtr& lost = scene().args;
                           // The record of the lost attempt is used again and changed in place.
                           // Both flags must be set before it is passed on, because either way out
                           // receives this same record.
                           lost->isReplay = false;
                           lost->isAuto = true;
                           // A design has no level id to enter by, so it leaves through
                           // exitGame(), while a level goes through the usual check for entering.
                           if (lost->enterArgs.designId != 0)
                               scene().exitGame(lost);
                           else
                               checkEnterLevel(lost->enterArgs.levelId, lost);
                       }))));
}
