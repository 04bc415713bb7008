/*
 * Shows one city's buttons as a ring that turns with the finger, answers taps, and plays what
 * follows a won level. `row` holds the tags in order, `buttons` runs parallel to it and is filled
 * as buttons come into view, and `front` is the place at the middle, a fraction while turning.
 * Each change of `front` is followed by `layOut`. A drag sets `front` directly, and its end hands
 * over to `turnTo`. After a first win the path is `playStarAnimation`, `flyStar` for new stars,
 * `gotoNextMission` and `arriveAtNext`, with touches disabled until the end.
 */
#include "app/scenes/main/levelButtonLayer.h"

#include "app/config/levelConfig.h"
#include "app/event/eventBus.h"
#include "app/game/animationUtils.h"
#include "app/models/account/playerInfo.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/city/journey.h"
#include "app/models/levels/levelInfo.h"
#include "app/scenes/main/headStack.h"
#include "app/screens/sceneManager.h"
#include "app/sound/sound.h"
#include "app/ui/functionConfig.h"
#include "app/ui/levelEntrance.h"
#include "app/ui/mainEvents.h"
#include "app/utils/commonUtil.h"
#include "app/utils/helper.h"
#include "engine/layout/skeleton.h"

#include <algorithm>
#include <cmath>
#include <string>

namespace {

constexpr Size SIZE{Scene::SIZE.width, 220};
constexpr Vec2 FRONT{SIZE.width / 2, 130};

constexpr double TURN = 0.3;    // seconds
constexpr double LEAD_ON = 0.5; // seconds after the turn to the next level
constexpr double NEXT_STAR = 0.2;
constexpr int STAR_ORDER = 1024;

// For city 2 with the levels 11 to 20 the row is -2, 11 to 20, -3, which makes 12 places. City 1
// has no arrow back, and a city beyond the configured ones has just its arrows. `mapId` starts at
// 1.
std::vector<int> rowOf(int mapId) {
    const auto& cities = levelConfig().cities();
    std::vector<int> row;
    if (mapId > 1)
        row.push_back(LevelButton::PREVIOUS_CITY);
    if (mapId <= static_cast<int>(cities.size()))
        for (int levelId = cities[mapId - 1].head; levelId <= cities[mapId - 1].tail; ++levelId)
            row.push_back(levelId);
    row.push_back(LevelButton::NEXT_CITY);
    return row;
}

bool isLastCity(int mapId) {
    return mapId == static_cast<int>(levelConfig().cities().size());
}

} // namespace

// After a first win the ring is shown as it was before: the level just passed is still the current
// one, until gotoNextMission moves on.
LevelButtonLayer::LevelButtonLayer(SceneBase& mainScene, const Arguments& arguments)
    : Node(SIZE),
      scene(mainScene),
      mapId(arguments.mapId),
      isFirstPassLevel(arguments.isFirstPassLevel),
      row(rowOf(mapId)),
      buttons(row.size()),
      currentLevelId(isFirstPassLevel ? levelInfo().getMaxPassedLevelId()
                                      : levelInfo().getMaxPlayableLevelId()) {
    // It is -1 when the level isn't in this row, and then the last reached place comes to the
    // front.
    const int shown = placeOf(arguments.specifiedLevelId);
    const auto isReached = [this](int levelId) { return levelId <= currentLevelId; };
    // The arrow back has a negative tag and so counts as reached, which keeps the count in step
    // with the places. The last arrow is left out because its tag would count too. In the row -2,
    // 11 to 20, -3 with current level 13, four are reached, and 4 - 1 = 3 is the place of 13.
    const auto lastReached = std::ranges::count_if(row.begin(), row.end() - 1, isReached) - 1;
    // If nothing is reached, the count gives -1, and the ring starts at place 0.
    front = shown >= 0 ? shown : std::max<double>(static_cast<double>(lastReached), 0);
    layOut();
    // A cancelled touch ends the drag like a lifted finger; otherwise the ring could stop between
    // two places.
    touching = onTouch({.began =
                            [this](const Touch& begun) {
                                if (!isHit(begun.position))
                                    return false;
                                beginDrag(begun);
                                return true;
                            },
                        .moved = [this](const Touch& moved) { drag(moved); },
                        .ended = [this](const Touch& ended) { endDrag(ended); },
                        .cancelled = [this](const Touch& ended) { endDrag(ended); }});
}

// ---- The row ----

int LevelButtonLayer::placeOf(int levelId) const {
    const auto found = std::ranges::find(row, levelId);
    return found == row.end() ? -1 : static_cast<int>(found - row.begin());
}

// Makes the button when it is first needed, even if it isn't in view, and then keeps it. `place`
// must lie within the row.
LevelButton& LevelButtonLayer::buttonAt(int place) {
    LevelButton*& button = buttons[static_cast<size_t>(place)];
    if (!button) {
        button = add(std::make_shared<LevelButton>(row[static_cast<size_t>(place)]));
        dress(*button);
        put(*button, place);
    }
    return *button;
}

void LevelButtonLayer::put(LevelButton& button, int place) {
    // The distance from the front is signed and may be a fraction, so the same call serves for
    // resting and turning.
    const RingPlace shown = ringPlace(place - front);
    button.setVisible(shown.isVisible);
    button.setPosition(FRONT + shown.position);
    button.setScale(shown.scale);
    // The order follows the scale, 0.85 giving 85, so that larger buttons cover smaller ones.
    if (const int order = static_cast<int>(std::round(shown.scale * 100)); order != button.order())
        button.setOrder(order);
}

// Runs once for each button, when it is made. Later changes, such as a newly reached level, have
// to be applied to existing buttons separately, as arriveAtNext does.
void LevelButtonLayer::dress(LevelButton& button) {
    const int levelId = button.tag;
    if (levelId == LevelButton::NEXT_CITY)
        return dressNextCity(button);
    if (levelId == LevelButton::PREVIOUS_CITY) {
        button.setState(LevelButton::State::OPEN_CITY);
        return button.setClickHandler([this] {
            sound().playButtonEffect();
            // Set even if the ring is moving and the tap has no other effect, because endDrag
            // needs to know of it.
            isTapped = true;
            if (!isMoving())
                eventBus().dispatch(eventType::goto_city, mapId - 1);
        });
    }
    const bool isCurrent = levelId == currentLevelId;
    button.setState(isCurrent                  ? LevelButton::State::CURRENT
                    : levelId < currentLevelId ? LevelButton::State::AVAILABLE
                                               : LevelButton::State::UNAVAILABLE);
    // Right after a first win the stars stay hidden here, and playStarAnimation brings them in one
    // by one.
    if (!isCurrent || !isFirstPassLevel)
        button.showStars(levelInfo().getLevelDetail(levelId).star);
    // Only the level that can be played but hasn't been passed yet invites a tap.
    if (levelId == levelInfo().getMaxPlayableLevelId() && levelId != levelInfo().getMaxPassedLevelId())
        button.breathe();
    button.setClickHandler([this, levelId] { click(levelId); });
    // After a first win the player's picture is still on the level just passed; arriveAtNext moves
    // it.
    button.setHeads(std::make_shared<HeadStack>(levelId, isCurrent));
    const FunctionRecord* const opening = functionConfig().getOpeningFunction(levelId);
    // The mark is only for levels still ahead; on a reached level the feature is already open.
    if (levelId > currentLevelId && opening && !opening->unopenedAsset.empty())
        button.setFeature(opening->unopenedAsset);
}

void LevelButtonLayer::dressNextCity(LevelButton& button) {
    const bool isPending = pendingCity() == mapId + 1;
    button.setState(isPending || lastOpenCity() > mapId ? LevelButton::State::OPEN_CITY
                                                        : LevelButton::State::UNAVAILABLE);
    if (isPending)
        button.showNewCity();
    // The reference stays valid, as the handler belongs to a control inside this button.
    button.setClickHandler([this, &button] {
        sound().playButtonEffect();
        isTapped = true;
        if (!isMoving())
            clickNextCity(button);
    });
    // While a new city waits to be entered, the player stands at the arrow. After a first win he
    // isn't placed here yet, since his picture comes over from the last level. The 0 leaves
    // friends out.
    button.setHeads(std::make_shared<HeadStack>(0, isPending && !isFirstPassLevel));
}

void LevelButtonLayer::layOut() {
    for (int place = 0; place < static_cast<int>(row.size()); ++place)
        if (LevelButton* const button = buttons[static_cast<size_t>(place)])
            put(*button, place);
        else if (ringPlace(place - front).isVisible)
            buttonAt(place);
}

void LevelButtonLayer::turnTo(int place, std::function<void()> done) {
    // A new turn replaces a running one, so that two don't both write `front`.
    turning.stop();
    const Action turn(TURN, [this, place](Node&) -> Action::Move {
        // `from` is taken when the action starts. From 2.4 to 4, a progress of 0.5 gives 3.2.
        return [this, place, from = front](double progress) {
            front = from + (place - from) * progress;
            layOut();
        };
    });
    turning = run(done ? sequence(easeOut(turn, 2), call(std::move(done))) : easeOut(turn, 2));
}

// ---- The finger ----

void LevelButtonLayer::beginDrag(const Touch& begun) {
    // The height is replaced by 0, so only sideways movement can turn the ring.
    fingers.begin(begun.finger, {begun.position.x, 0});
    // Forgets the last tap; a click handler sets this again during the touch, and endDrag reads
    // it.
    isTapped = false;
    if (ringDrag && !fingers.isDrag())
        ringDrag->restart();
}

void LevelButtonLayer::drag(const Touch& moved) {
    const bool wasDrag = fingers.isDrag();
    const double step = fingers.move(moved.finger, {moved.position.x, 0});
    // Sent once, at the moment when the movement becomes a drag, not at every step.
    if (fingers.isDrag() && !wasDrag)
        eventBus().dispatch(eventType::scrolling_level_button, true);
    if (step == 0)
        return;
    // Created at the first real step rather than on touching, so a plain tap neither stops a turn
    // nor starts a new one.
    if (!ringDrag) {
        turning.stop();
        // The ring can be drawn up to the last arrow, or only to the last level in the last city:
        // with 12 places, to 11 or 10. If `front` is already further on, its own place becomes the
        // limit, so that the ring doesn't jump back.
        const int last = static_cast<int>(row.size()) - (isLastCity(mapId) ? 2 : 1);
        ringDrag.emplace(front, std::max(last, static_cast<int>(front)));
    }
    ringDrag->move(step);
    front = ringDrag->frontNow();
    layOut();
}

void LevelButtonLayer::endDrag(const Touch& ended) {
    if (!fingers.end(ended.finger))
        return;
    if (ringDrag) {
        const RingDrag turned = *std::exchange(ringDrag, std::nullopt);
        // After a tap with a slight movement the ring settles at the nearest place, 3.4 going to
        // 3, instead of where the drag would carry it.
        turnTo(isTapped ? static_cast<int>(std::round(front)) : turned.rest());
    }
    // Also sent after a touch that never became a drag, so listeners can receive false without a
    // true before it.
    eventBus().dispatch(eventType::scrolling_level_button, false);
}

// ---- Taps ----

void LevelButtonLayer::click(int levelId) {
    isTapped = true;
    // Levels that aren't reached yet don't react. The limit grows by one in gotoNextMission.
    if (isMoving() || levelId > currentLevelId)
        return;
    // The first accepted tap removes the hint; the pointer is empty if it was never shown or is
    // already gone.
    if (const NodePtr shown = finger.lock())
        shown->removeFromParent();
    eventBus().dispatch(eventType::enter_level, {levelId});
}

void LevelButtonLayer::clickNextCity(LevelButton& button) {
    // The order of the questions matters: a city waiting to be entered comes before one that is
    // open, and tips are shown only if neither applies.
    if (pendingCity() == mapId + 1)
        goToPendingCity();
    else if (lastOpenCity() > mapId) // it was entered once, and stays open even if too little is built here
        eventBus().dispatch(eventType::goto_city, mapId + 1);
    else if (isLastCity(mapId))
        button.showItemTips(getStr("level_button_tips_3"), getStr("level_button_tips_4"));
    else
        button.showItemTips(getStr("level_button_tips_1"),
                            getStr(cityBuildInfoHelper().isBuiltEnough(mapId) ? "level_button_tips_2"
                                                                              : "level_button_tips_7"));
}

// ---- After a won level ----

void LevelButtonLayer::playStarAnimation(int levelId, int oldStars, int newStars,
                                         std::function<void()> done) {
    const int place = placeOf(levelId);
    // The level belongs to another city, so there is no button to animate and the caller goes on
    // at once.
    if (place < 0)
        return done();
    LevelButton& button = buttonAt(place);
    // The button may already show the new result from the record, so it is set back to the old
    // stars first.
    button.showStars(oldStars);
    if (newStars <= oldStars && !isFirstPassLevel)
        return done();
    // Stays off until the sequence ends, because a drag would stop the turn that leads to
    // arriveAtNext.
    scene.disableTouchScene();
    // After a first win the sequence goes on to the next level and `done` isn't called; otherwise
    // touches come back and the caller continues.
    const std::function<void()> goOn = [this, done = std::move(done)] {
        if (isFirstPassLevel)
            return gotoNextMission();
        scene.enableTouchScene();
        done();
    };
    if (newStars <= oldStars)
        return goOn();
    // From 1 star to 3, the second star starts after 0.01 s and the third after 0.21 s. Only the
    // last one carries `goOn`, so the sequence continues once, when all have been started and the
    // last has landed.
    for (int star = oldStars + 1; star <= newStars; ++star)
        later(0.01 + NEXT_STAR * (star - oldStars - 1),
              [this, &button, star, landed = star == newStars ? goOn : nullptr] {
                  flyStar(button, star, landed);
              });
}

void LevelButtonLayer::flyStar(LevelButton& button, int star, const std::function<void()>& landed) {
    Node& root = *scene.rootView;
    const Node* const jar = getChildByName(root, "build");
    // Both points are converted to the root's coordinates, as the star is a child of the root and
    // not of the scaled button.
    const Vec2 place = root.pointFromWorld(button.placeOfStar(star));
    // Without the jar the star comes down where it started, and the sequence still goes on.
    const Vec2 aim = jar ? root.pointFromWorld(jar->worldPosition()) : place;
    auto* const flight = root.add(std::make_shared<Skeleton>("skeletons/levelStar/levelStar"), STAR_ORDER);
    flight->setPosition(place);
    sound().playEffect("U_victoryend_star" + std::to_string(star));
    const auto blow = [flight, landed] {
        eventBus().dispatch(eventType::add_star_to_build_button);
        // `landed` is empty for all but the last star, and is called only after the animation has
        // ended and its node is removed.
        flight->play("blow", [flight, landed] {
            flight->removeFromParent();
            if (landed)
                landed();
        });
    };
    // The button shows its own star when the first clip ends, just before the flying one leaves
    // for the jar.
    flight->play("star", [flight, &button, star, aim, blow] {
        button.showStars(star);
        flight->play("drop");
        flight->run(sequence(jumpTo(0.4, aim, 60, 1), call(blow)));
    });
}

void LevelButtonLayer::gotoNextMission() {
    if (levelInfo().getChallengeLevelId() == UNOPEN_NORMAL_LEVEL_ID)
        return scene.enableTouchScene(); // nothing but a locked way would come to the front
    // From here on the next level counts as current and can be tapped. `passed` keeps the old id,
    // which is still needed to find both buttons.
    const int passed = currentLevelId++;
    // Counted from the passed level, because after the last level of a city the new current id
    // isn't in this row, and the next place is the arrow.
    turnTo(placeOf(passed) + 1, [this, passed] { arriveAtNext(passed); });
}

void LevelButtonLayer::arriveAtNext(int passedLevel) {
    const int place = placeOf(passedLevel) + 1;
    LevelButton& next = buttonAt(place);
    LevelButton& old = buttonAt(place - 1);
    // Both buttons have heads: the old one is a level, and the next is a level or the arrow
    // onwards.
    next.getHeads()->takePlayerFrom(*old.getHeads());
    old.setState(LevelButton::State::AVAILABLE);
    // False at the arrow, whose tag is negative. It keeps its state, and no level is started by
    // itself.
    const bool isSameCity = next.tag == currentLevelId;
    if (isSameCity)
        next.setState(LevelButton::State::CURRENT);
    // The end of the sequence on both paths below. With a new feature it is handed over with the
    // event, and touches stay disabled until the receiver calls it.
    const auto leadOn = [this, isSameCity] {
        scene.enableTouchScene();
        if (isSameCity)
            eventBus().dispatch(eventType::enter_level, {.levelId = currentLevelId, .isAuto = true});
    };
    Node* const feature = next.getFeature();
    if (!feature)
        return later(LEAD_ON, leadOn);
    // Hidden so that the icon flying from this spot takes its place.
    feature->setVisible(false);
    eventBus().dispatch(eventType::check_open_function, {feature->worldPosition(), leadOn});
}

void LevelButtonLayer::updatePlayer() {
    for (LevelButton* const button : buttons)
        if (HeadStack* const heads = button ? button->getHeads() : nullptr)
            heads->updatePlayer();
}

// ---- The hint ----

void LevelButtonLayer::showDianJiGuanKa() {
    const int place = placeOf(currentLevelId);
    // The jar is drawn above the ring. To be above the jar, the finger isn't a child of the button, but
    // follows it.
    Node* const layer = getChildByName(*scene.rootView, "tapHint");
    // The flag is tested and set last, so it is used up only when everything else allows the hint.
    // A call while the button is out of view leaves the chance for a later one.
    if (!layer || place < 0 || !ringPlace(place - front).isVisible || std::exchange(wasFingerShown, true))
        return;
    static constexpr auto FINGER = "gameEffect/xinshou/dianjishouzhi.csb";
    const NodePtr hand = animationUtils().createAnimation(
        {.name = "dianJiShouZhi", .type = AnimationRecord::Type::TIMELINE, .assetName = FINGER});
    layer->add(hand);
    finger = hand;
    // The finger follows the button as the ring turns, and is hidden while the button is out of
    // view or gone. Holding the button weakly lets the finger outlast it.
    pointing = hand->every(0, [layer, &hand = *hand, aim = buttonAt(place).weak_from_this()](double) {
        const NodePtr shown = aim.lock();
        hand.setVisible(shown && shown->isVisible());
        if (shown)
            hand.setPosition(layer->pointFromWorld(shown->worldPosition()));
    });
    // Counts only hints that were really shown, as the calls that gave up above don't get here.
    ++playerInfo().record.dianJiGuanKaNum;
}
