// An infinite run, which leads from map to map. The steps last for the whole run.
#include "app/scenes/game/states/gameStates.h"

#include "app/attempt/levelResult.h"
#include "app/config/infiniteModeConfig.h"
#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/elementModels/giftBox.h"
#include "app/game/model/water.h"
#include "app/language/languageConfig.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/game/voyage.h"
#include "app/screens/utils.h"
#include "app/sound/sound.h"
#include "base/log.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/text/label.h"

#include <algorithm>

namespace {

constexpr Vec2 MIDDLE{Scene::SIZE.width / 2, Scene::SIZE.height / 2};
constexpr Vec2 NOTICE_PLACE = {MIDDLE.x, MIDDLE.y + 50};
// The next map is placed SCROLL_WAY lower, and both maps then move up by the same distance, so it
// stops exactly where it was created.
constexpr double SCROLL = 1.2, SCROLL_WAY = Voyage::ROWS_BETWEEN_MAPS * LevelView::GRID_SIZE;
constexpr double DIVE = 0.35; // seconds in which the boat dives into a whirlpool, or comes out of it
constexpr double SAIL = 0.2, SAIL_BETWEEN = 0.15; // seconds for each cell

// Row numbers grow downwards. For an entry in row 0 this gives row -1, which lies outside the
// board and serves only as a place.
GridPos above(GridPos grid) {
    return {grid.row - 1, grid.column};
}

// Where the boat waits on a map: above the water's first entry.
Vec2 mooring(const GameScene& level, LevelBoard& map) {
    const LevelView& view = map.getView();
    // The boat is placed in the coordinates of `flights`, so the centre of the cell is converted
    // from the map's view by way of world coordinates. The result is right only for where the view
    // stands at the moment of the call.
    return level.display->flights().pointFromWorld(
        view.pointToWorld(view.getGridCenter(above(map.design->stream->entries.front()))));
}

// Each element counts 1 on top of its hp, so that the sum also changes when an element with hp 0
// disappears. Elements with hp 0 and 2 give 1 + 3 = 4, and 3 once the first is gone; hp alone
// would give 2 both times, and clearBoard() would think that nothing had happened.
int countHp(const LevelModel& model) {
    int sum = 0;
    for (const ElementGrid& grid : model.grids.all())
        for (const ElementPtr& element : grid.getElements())
            sum += 1 + element->getHp();
    return sum;
}

} // namespace

// ---- initInfinite ----

void InitInfinite::enter(const std::any&) {
    GameScene& level = scene();
    const InfiniteModeConfig& config = *level.infiniteModeConfig;
    level.initModel();
    level.display->reset();
    int designId = 0;
    std::unique_ptr<LevelBoard> firstMap;
    // Each list is copied, so that drawing without repetition leaves the config as it is. A later
    // list is used only when no map of the earlier ones could be taken. Reward maps are drawn but
    // skipped, so a run does not begin with one.
    for (std::vector<int> maps : config.levels)
        while (!firstMap && !maps.empty()) {
            const auto drawn = maps.begin() + engine().random.integer(0, static_cast<int>(maps.size()) - 1);
            // The id is read before the erase, which makes the iterator invalid.
            designId = *drawn;
            maps.erase(drawn);
            if (!config.isRewardLevel(designId))
                firstMap = level.createLevelData(designId); // null when the map's file is damaged
        }
    if (!firstMap)
        level.attempt.reset(); // an attempt without a board would fail again and again
    require(firstMap != nullptr, "The run has lost all of its maps");
    // The attempt takes over the board here. The lines below read the steps, the level number and
    // the map from the attempt, so they have to come after this.
    attempt().beginRun(config.limit, designId, std::move(firstMap));

    updateItemCount(level);
    level.voyage->begin();
    level.display->updateLimitStep(attempt().remainRound());
    level.voyage->showLevelNo(attempt().stats().levelNo);
    if (attempt().level().isNextRewardLevel)
        addRewardLevelSignToExit(attempt().level());
    level.voyage->boat().setPosition(mooring(level, attempt().level()));
    level.initView();
    // The state is still being entered, so the machine keeps this event and moves on once enter()
    // has returned.
    complete();
}

// ---- changeInfiniteLevel ----

void ChangeInfiniteLevel::enter(const std::any&) {
    const LevelModel& model = attempt().level().getModel();
    // Each stage starts the next one: two gifts of steps, the points, sailing, scrolling and
    // arriving. The second gift is worked out only when the first one is done.
    giveSteps(getStreamLevelSpecialRewardSteps(model), 1, "add_step_tips_3", [this] {
        giveSteps(getStreamLevelRewardSteps(attempt().level().getModel()), 2, "add_step_tips_2",
                  [this] { giveScore(); });
    });
}

void ChangeInfiniteLevel::giveSteps(int steps, int word, std::string_view textKey,
                                    std::function<void()> then) {
    // Without steps to give, the next stage starts at once, with neither sound nor notice. If both
    // gifts are empty, giveScore() therefore already runs inside enter().
    if (steps <= 0)
        return then();
    sound().playUseItemEffect(word);
    scene().addStep(steps, whileHere(std::move(then)), textKey);
}

void ChangeInfiniteLevel::giveScore() {
    GameScene& level = scene();
    const int bonus = level.infiniteModeConfig->scoreOf(attempt().stats().levelNo);
    sound().playUseItemEffect(3);
    if (bonus <= 0)
        return sail();
    Node& flights = level.display->flights();
    const auto text = std::make_shared<Label>(
        languageConfig().getString("reward_score", bonus),
        TextStyle{
            .size = 48, .color = colorConfig::white, .outline = 4, .outlineColor = colorConfig::oDarkBrown});
    flights.add(text);
    text->setPosition(NOTICE_PLACE);
    text->setScale(0.1);
    // The score label may sit elsewhere in the display, so its place is converted for the text,
    // which moves within `flights`.
    const Vec2 counter = flights.pointFromWorld(level.display->scoreLabel().worldPosition());
    // The points count only when the text has reached the counter: 0.3 + 0.1 + 0.5 + 0.4 + 0.1 =
    // 1.4 seconds after it appears.
    text->run(sequence(scaleTo(0.3, 1.3), scaleTo(0.1, 1), delay(0.5),
                       together(moveTo(0.4, counter), scaleTo(0.4, 0.8)), delay(0.1), removeSelf(),
                       call(whileHere([this, bonus] {
                           scene().countScore(bonus);
                           sail();
                       }))));
}

void ChangeInfiniteLevel::sail() {
    GameScene& level = scene();
    LevelBoard& map = attempt().level();
    LevelView& view = map.getView();
    Node& boat = level.voyage->boat();
    if (map.extraPath.empty())
        level.onThrougthExit();
    view.hideBlendableEffects();

    std::vector<GridPos> way = getPathToExit(map.getModel());
    // The boat starts at the entry, so the path is turned round before the cells beyond the map
    // are added. `onMap` remembers where the board's own cells end, because the boat takes the
    // later ones faster.
    std::ranges::reverse(way);
    const size_t onMap = way.size();
    way.insert(way.end(), map.extraPath.begin(), map.extraPath.end());
    std::vector<Action> steps;
    for (size_t i = 0; i < way.size(); ++i) {
        // The boat looks to the side to which it will turn next.
        const auto turn = std::find_if(way.begin() + static_cast<ptrdiff_t>(i), way.end(),
                                       [&](GridPos grid) { return grid.column != way[i].column; });
        // With the columns 3, 3, 4 the first cell finds the 4, so the boat looks to the right. On
        // the last straight stretch no other column follows, and the boat keeps the side it had.
        if (turn != way.end())
            steps.push_back(call([&boat, isRight = turn->column > way[i].column] {
                boat.setSkew({0, isRight ? 0.0 : 180.0});
            }));
        // All places are worked out before the boat sets off, so the map's view must not move
        // until scroll().
        const Vec2 place =
            level.display->flights().pointFromWorld(view.pointToWorld(view.getGridCenter(way[i])));
        // Ten cells on the map and four beyond it take 10 * 0.2 + 4 * 0.15 = 2.6 seconds.
        steps.push_back(moveTo(i < onMap ? SAIL : SAIL_BETWEEN, place));
    }
    steps.push_back(call(whileHere([this] { scroll(); })));
    view.jewelsFollowBoat([&map](GridPos grid) { return map.getModel().getElements(grid); },
                          boat.shared_from_this());
    boat.run(sequence(std::move(steps)));
}

void ChangeInfiniteLevel::scroll() {
    GameScene& level = scene();
    LevelBoard& old = attempt().level();
    // This state owns the new board until arrive() hands it over. Until then attempt().level() is
    // still the old map, and both are on view.
    next = level.createLevelData(old.nextLevelMapId);
    require(next != nullptr, "The run has lost its next map");
    const bool isOldReward = old.controler->isRewardLevel(), isReward = next->controler->isRewardLevel();
    if (isOldReward || isReward)
        addRewardLevelSignToEntry(*next);
    // A reward map gets the sign at its exit later, when WinInfiniteReward begins.
    if (next->isNextRewardLevel && !isReward)
        addRewardLevelSignToExit(*next);

    // This must be asked before the next line moves the map down. At this moment the view stands
    // where it will be after the scroll, so the boat gets its final place.
    const Vec2 berth = mooring(level, *next);
    const bool dives = isOldReward || isReward;
    next->getView().setPosition(next->getView().position() - Vec2{0, SCROLL_WAY});
    for (LevelView* view : {&old.getView(), &next->getView()})
        view->run(sequence(delay(dives ? DIVE : 0), moveBy(SCROLL, {0, SCROLL_WAY})));
    Node& boat = level.voyage->boat();
    // The boat changes its place while its scale is 0, so the jump is not seen.
    if (dives)
        boat.run(sequence(scaleTo(DIVE, 0), delay(SCROLL), placeAt(berth), scaleTo(DIVE, 1)));
    else
        boat.run(moveTo(SCROLL, berth));
    // This matches the length of the boat's actions: 1.2 seconds for a plain scroll, and 0.35 +
    // 1.2 + 0.35 = 1.9 with a dive.
    level.display->flights().later(SCROLL + (dives ? 2 * DIVE : 0), whileHere([this] { arrive(); }));
}

void ChangeInfiniteLevel::arrive() {
    GameScene& level = scene();
    // Read now, because `next` is empty once the attempt has taken the board.
    const bool isReward = next->controler->isRewardLevel();
    if (!isReward && !attempt().level().controler->isRewardLevel()) {
        // The water that led here from the last map runs dry. Otherwise it would hang in the sky.
        const GridPos entry = next->design->stream->entries.front();
        // For an entry in row 0 this dries the rows -2 to -5. Row -1, where the boat waits, is
        // left out.
        for (int row = entry.row - 2; row >= -5; --row)
            next->getView().water.runDry({row, entry.column});
    }
    attempt().enterNextMap(std::move(next));
    level.initView();
    const PlayStats& stats = attempt().stats();
    // levelNo already counts the map just entered: at 4, three maps are finished.
    const int finishedMaps = stats.levelNo - 1;
    taskInfoStatistics().setInfinitGameStatistics(finishedMaps);
    taskInfoStatistics().setInfinitLevelStatistics(finishedMaps);
    level.voyage->showLevelNo(stats.levelNo);
    reportFinishedMaps(finishedMaps, stats.totalScore);
    if (isReward) {
        animationUtils().playAnimation(animationConfig().get("rewardLevelWelcom"),
                                       {.parent = &level.display->flights(), .position = MIDDLE});
        level.voyage->showRewardLevelUi();
        level.updateRewardLevelUi();
    }
    // This runs from a timer and not while the state is being entered, so the machine moves on at
    // once and destroys this object. Nothing may follow.
    complete();
}

// ---- winInfiniteReward ----

void WinInfiniteReward::enter(const std::any&) {
    GameScene& level = scene();
    attempt().level().getModel().reward.isStopOpenGiftBox = true;
    addRewardLevelSignToExit(attempt().level());
    animationUtils().playAnimation(animationConfig().get("buShuJiangLiWenZi"),
                                   {.parent = &level.display->flights(), .position = MIDDLE}, 1,
                                   whileHere([this] { scene().voyage->rudderThaws(); }));
    openBoxes();
}

// Opens the boxes one after another, the last one first.
void WinInfiniteReward::openBoxes() {
    GameScene& level = scene();
    if (level.voyage->isCatching()) // the last boxes still fly to the octopus
        return level.display->flights().later(0, whileHere([this] { openBoxes(); }));
    ElementList& boxes = attempt().level().getModel().reward.colletedBoxes;
    if (boxes.empty())
        return clearBoard();
    // The box needs a pointer of its own, because the list drops it here while the animation opens
    // it only 0.6 seconds later.
    const ElementPtr box = boxes.back();
    boxes.pop_back();
    level.updateRewardLevelUi();
    const auto sprite = std::make_shared<Sprite>("icon/target/box_none.png");
    level.display->flights().add(sprite);
    sprite->setPosition(level.voyage->boxPlace());
    sprite->run(sequence(moveTo(0.5, NOTICE_PLACE), delay(0.1), call(whileHere([this, box] {
                             GameScene& opened = scene();
                             sound().playEffect("S_PireteBox");
                             animationUtils().playAnimation(
                                 animationConfig().get("openGiftBox"),
                                 {.parent = &opened.display->flights(), .position = NOTICE_PLACE});
                             // The cast is not checked at run time, so the list must hold nothing
                             // but GiftBox elements.
                             opened.giveGift(static_cast<const GiftBox&>(*box),
                                             opened.display->flights().pointToWorld(NOTICE_PLACE));
                         })),
                         hide(), delay(0.3), call(whileHere([this] { openBoxes(); })), removeSelf()));
}

void WinInfiniteReward::clearBoard() {
    LevelBoard& map = attempt().level();
    LevelModel& model = map.getModel();
    // Counts the animations that still have to end, and this function itself.
    const auto playing = std::make_shared<int>(1);
    // With two rounds of clearAll() the count goes from 1 to 3, and the third call ends the state.
    // The 1 at the start keeps a round that reports back at once from ending the state in the
    // middle of the loop.
    const std::function<void()> played = whileHere([this, playing] {
        if (--*playing > 0)
            return;
        scene().voyage->hideRewardLevelUi();
        complete();
    });
    // Clears the board again and again until the water finds the exit. `before` is measured anew
    // for each round.
    for (int before = countHp(model); !isFindWaterExit(model); before = countHp(model)) {
        ++*playing;
        map.controler->clearAll(played);
        // A round that changed nothing would change nothing the next time either, so the loop
        // stops here. The state still ends normally, with the way blocked.
        if (countHp(model) == before) {
            logLine("The water of map " + std::to_string(attempt().stats().levelMapId) +
                    " never gets through");
            break;
        }
    }
    // Gives back the function's own share, which is also what ends the state when no round was
    // needed. The timer keeps complete() from destroying this object while the function still
    // runs.
    scene().display->flights().later(0, played);
}
