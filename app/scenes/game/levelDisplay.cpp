/*
 * Builds the layout around the board and animates the numbers, stars and goals it is handed.
 * Temporary nodes are added to flightNode, which reset replaces, so a new attempt starts without
 * the old ones. setGoals must come before the other calls for goals, since it creates the slots,
 * raised and hidden; landGoal then brings each one down, while updateTargetInfo and updateGoal
 * change its number. Scores enter through updateScore, which skips an unchanged score and lets
 * showStars act on the stars that changed.
 */
#include "app/scenes/game/levelDisplay.h"

#include "app/config/highLightTag.h"
#include "app/event/eventBus.h"
#include "app/game/goalIcon.h"
#include "app/ui/rollNumber.h"
#include "engine/controls/button.h"
#include "engine/controls/percentBar.h"
#include "engine/controls/stack.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

#include <algorithm>

namespace {

constexpr auto NORMAL_LAYOUT = "ui/game/levelScene.csb";
constexpr auto INFINITE_LAYOUT = "ui/game/levelSceneInfinite.csb";

constexpr double SCORE_ROLL = 0.75;
constexpr Vec2 NOTICE_PLACE{360, 690};
constexpr double GOAL_RAISE = 100; // points above its place where each slot waits for its goal
constexpr double FRAME = 1.0 / 30; // seconds; the animations below are counted in these frames

// The parts of the star bar: each one leads from the score of one star to that of the next.
constexpr struct {
    double from, to; // percent
} STAR_BANDS[] = {{0, 15}, {27, 43}, {56, 74}};

Action squashAction() {
    return sequence(scaleTo(2 * FRAME, 0.96, 1.07), scaleTo(3 * FRAME, 0.95, 1.08),
                    scaleTo(3 * FRAME, 0.98, 1.03), scaleTo(3 * FRAME, 1.02, 0.97),
                    scaleTo(2 * FRAME, 1.0164, 0.9855), scaleTo(3 * FRAME, 1.01, 0.99),
                    scaleTo(3 * FRAME, 0.98, 1.03), scaleTo(3 * FRAME, 1));
}

// Goes down and up again.
Action bobAction(double depth) {
    // The moves add up to zero, so the node ends where it began. Depth 14 goes down 14, up 14,
    // then 2 up, 2 down, 8 down and 8 up, in 21 frames, one fewer than the squash that runs with
    // it.
    return sequence(delay(2 * FRAME), moveBy(3 * FRAME, {0, -depth}), delay(3 * FRAME),
                    moveBy(2 * FRAME, {0, depth}), moveBy(3 * FRAME, {0, 2}), moveBy(2 * FRAME, {0, -2}),
                    moveBy(2 * FRAME, {0, -8}), moveBy(4 * FRAME, {0, 8}));
}

// Counts the thresholds reached; a score equal to one counts. The number names the last star won
// only if the thresholds ascend.
int starsOf(int score, const std::array<int, 3>& thresholds) {
    return static_cast<int>(std::ranges::count_if(thresholds, [=](int least) { return score >= least; }));
}

} // namespace

double starBarPercent(int score, const std::array<int, 3>& thresholds) {
    const int stars = starsOf(score, thresholds);
    if (stars == 3)
        return 100;
    // With thresholds 1000, 2000 and 3000, a score of 1500 has one star and falls into the band 27
    // to 43: 27 + 500 * 16 / 1000 = 35. Ascending thresholds above 0 keep the divisor positive.
    const auto [from, to] = STAR_BANDS[stars];
    const double low = stars == 0 ? 0 : thresholds[stars - 1], high = thresholds[stars];
    return std::min(from + (score - low) * (to - from) / (high - low), 100.0);
}

LevelDisplay::LevelDisplay(Node& rootView, bool isInfinite)
    : uiNode(engine().layouts.make(isInfinite ? INFINITE_LAYOUT : NORMAL_LAYOUT)),
      isInfiniteMode(isInfinite),
      limitStep(&part<Label>(*uiNode, isInfinite ? "rudder/rudder/count" : "stepNumber/count")),
      scoreNode(&part<Label>(*uiNode, isInfinite ? "top_bar/score" : "scoreInfo/count")) {
    rootView.add(uiNode);
    reset();
}

Node& LevelDisplay::world() const {
    return part(*uiNode, "world");
}

Button& LevelDisplay::button(std::string_view name) {
    // The pointer is remembered on first use, so later calls find the button even when it is no
    // longer under the same path in the layout.
    const auto known = buttons.find(name);
    return known != buttons.end() ? *known->second
                                  : *buttons.emplace(name, &part<Button>(*uiNode, name)).first->second;
}

void LevelDisplay::reset() {
    stopRemainStepWarningAnimation();
    uiNode->stopActions();
    if (flightNode)
        flightNode->removeFromParent();
    flightNode = std::make_shared<Node>(Scene::SIZE);
    uiNode->add(flightNode, DisplayOrder::FLIGHTS);
    targetView.clear();
    lastScore = 0;
    rollNumber(*scoreNode, 0, 0, 0);
}

void LevelDisplay::playOnce(std::string_view layout, int order) {
    const NodePtr node = engine().layouts.make(layout);
    node->setPosition({Scene::SIZE.width / 2, Scene::SIZE.height / 2});
    flightNode->add(node, order);
    ClipPlayer(*node, layout).play(ClipPlayer::WHOLE, [gone = node.get()] { gone->removeFromParent(); });
}

// ---- Steps ----

void LevelDisplay::updateLimitStep(int steps) {
    rollNumber(*limitStep, steps, steps, 0);
    if (onUpdateLimitStep)
        onUpdateLimitStep();
}

void LevelDisplay::playAddStepAnimation(const std::string& text, std::optional<Vec2> source,
                                        std::function<int()> stepsLeft, std::function<void()> done) {
    const auto label = std::make_shared<Label>(
        text, TextStyle{.size = 48, .color = {255, 243, 219}, .outline = 4, .outlineColor = {233, 112, 23}});
    flightNode->add(label);
    label->setPosition(source ? flightNode->pointFromWorld(*source) : NOTICE_PLACE);
    label->setScale(0);
    if (source)
        label->run(moveTo(0.5, NOTICE_PLACE));
    const Vec2 counter = flightNode->pointFromWorld(limitStep->worldPosition());
    // Also the longest words stay on the screen while they swell.
    const double swollen = std::min(1.3, (Scene::SIZE.width - 20) / label->size().width);
    // The label swells and settles in 0.4 seconds, rests until 0.9, then flies to the counter and
    // shrinks until 1.3. The move from the source takes only 0.5, so the two moves don't overlap.
    // At 1.4 the counter rolls from the number it shows now to the one that stepsLeft gives at
    // that moment.
    label->run(sequence(scaleTo(0.3, swollen), scaleTo(0.1, 1), delay(0.5),
                        together(moveTo(0.4, counter), scaleTo(0.4, 0.6)), delay(0.1),
                        call([this, stepsLeft = std::move(stepsLeft), done = std::move(done)] {
                            // A tap, or other steps that flew, may have shown them already.
                            rollNumber(*limitStep, std::atoi(limitStep->text().c_str()), stepsLeft(), 0.5);
                            if (done)
                                done();
                        }),
                        removeSelf()));
}

void LevelDisplay::playRemainStepWarningAnimation() {
    // An infinite run returns before the flag is set. Otherwise the exchange lets only the first
    // call start the animation, so that repeated warnings don't pile up on the label.
    if (isInfiniteMode || std::exchange(showingRemainStepWarning, true))
        return;
    limitStep->run(repeatForever(sequence(delay(5 * FRAME), scaleTo(FRAME, 1.40, 1.25),
                                          scaleTo(2 * FRAME, 1.5), scaleTo(2 * FRAME, 1.05),
                                          scaleTo(2 * FRAME, 1.25), scaleTo(3 * FRAME, 1, 1.03),
                                          scaleTo(2 * FRAME, 1.01, 0.99), scaleTo(4 * FRAME, 1))));
}

void LevelDisplay::stopRemainStepWarningAnimation() {
    if (!std::exchange(showingRemainStepWarning, false))
        return;
    limitStep->stopActions();
    limitStep->setScale(1);
}

// ---- Score and stars ----

void LevelDisplay::updateScore(int score) {
    if (score == lastScore)
        return;
    if (!isInfiniteMode)
        showStars(score);
    rollNumber(*scoreNode, std::exchange(lastScore, score), score, SCORE_ROLL);
}

void LevelDisplay::setStars(const std::array<int, 3>& thresholds) {
    starScoreInfo = thresholds;
    gotStars = {};
    part<PercentBar>(*uiNode, "starBar/starline").setPercent(0);
    for (const NodePtr& star : part(*uiNode, "starBar/stars").children())
        for (const auto* name : {"fill", "star", "effect"})
            part(*star, name).setVisible(false);
}

void LevelDisplay::showStars(int score) {
    const int stars = starsOf(score, starScoreInfo);
    const auto& views = part(*uiNode, "starBar/stars").children();
    for (int i = 0; i < static_cast<int>(std::min(views.size(), gotStars.size())); ++i) {
        const bool isWon = i < stars;
        // Only stars whose state changes go on from here. With thresholds 1000, 2000 and 3000, a
        // jump from 500 to 2100 plays the clips of the first two; a fall to 1500 then takes the
        // second away without a clip.
        if (std::exchange(gotStars[i], isWon) == isWon)
            continue;
        Node& star = *views[i];
        const auto settle = [&star, isWon] {
            part(star, "fill").setVisible(isWon);
            part(star, "star").setVisible(isWon);
            part(star, "effect").setVisible(false);
        };
        starClips[i] = ClipPlayer(*uiNode, NORMAL_LAYOUT);
        if (!isWon) {
            settle();
            continue;
        }
        part(star, "effect").setVisible(true);
        part(star, "star").setVisible(false);
        starClips[i].play("star" + std::to_string(i + 1), settle);
        eventBus().dispatch(eventType::show_star_effect);
    }
    part<PercentBar>(*uiNode, "starBar/starline").setPercent(starBarPercent(score, starScoreInfo));
}

// ---- Goals ----

void LevelDisplay::setLevelName(const std::string& number, const std::string& levelName) {
    part<Label>(*uiNode, "levelInfo/level").setText(number);
    part<Label>(*uiNode, "levelInfo/levelName").setText(levelName);
}

void LevelDisplay::setGoals(const std::vector<Goal>& goals) {
    // The first goal decides for the whole list: a score goal gets a single slot, whatever follows
    // it.
    const bool isScore = !goals.empty() && goals.front().isScoreType();
    const Node& pattern = part(*uiNode, isScore ? "template_score_target" : "template_normal_target");
    auto& targetInfo = part<Stack>(*uiNode, "targetInfo");
    targetInfo.removeChildren();
    // The slots hold plain pointers to the children just removed, so they must go too.
    targetView.clear();
    const size_t count = isScore ? 1 : goals.size();
    for (size_t i = 0; i < count; ++i) {
        Node* const view = targetInfo.add(pattern.copy());
        view->setVisible(true);
        view->tag =
            isScore ? highLightTag::SCORETARGET : highLightTag::GAME_SCENE_TARGET_1 + static_cast<int>(i);
        GoalSlot slot{
            view, &part(*view, "icon"), &part<Label>(*view, "count"), &part(*view, "tick"), 0, {}, {}, {}};
        if (!isScore)
            if (auto* icon = dynamic_cast<Sprite*>(slot.icon))
                icon->setPicture(goalIcon(goals[i].getSpec()));
        slot.count->setText("??");
        slot.tick->setVisible(false);
        targetView.push_back(std::move(slot));
    }
    const auto [width, height] = pattern.size();
    targetInfo.setSize({width * static_cast<double>(count), height});
    targetInfo.arrange();
    for (GoalSlot& slot : targetView) {
        // Read after arrange has placed the slots and before they are raised, since goalRestPlaces
        // measures from it.
        slot.restY = slot.view->position().y;
        slot.view->setPosition(slot.view->position() + Vec2{0, GOAL_RAISE});
        slot.view->setVisible(false);
    }
}

Vec2 LevelDisplay::goalIconPlace(size_t goal) const {
    return targetView[goal].icon->worldPosition();
}

std::vector<Vec2> LevelDisplay::goalRestPlaces() const {
    std::vector<Vec2> places;
    // Takes off how far the slot is from its resting height. A slot still raised by 100 with its
    // icon at 1200 gives 1100; a landed one gives its own place.
    for (const GoalSlot& slot : targetView)
        places.push_back(slot.icon->worldPosition() - Vec2{0, slot.view->position().y - slot.restY});
    return places;
}

void LevelDisplay::landGoal(size_t goal, double after, std::function<void()> landed) {
    GoalSlot& slot = targetView[goal];
    // The wait, the drop and the squash are one sequence, so landed is called when the squash
    // ends. The drop undoes the raise of setGoals, so each slot may land only once.
    slot.squashing =
        slot.view->run(sequence(delay(after), show(), together(moveBy(0.1, {0, -GOAL_RAISE}), squashAction()),
                                call(std::move(landed))));
    slot.icon->run(sequence(delay(after), bobAction(14)));
    // From now on, a tap makes the goal dance.
    slot.tapping = slot.view->onTouch({.began = [this, &view = *slot.view](const Touch& touch) {
        // Looks for the slot by the address of its view, which is used only once it is found:
        // after another setGoals the slot may be gone. A miss does not take the touch.
        const auto found = std::ranges::find(targetView, &view, &GoalSlot::view);
        if (found == targetView.end() || !view.isHit(touch.position))
            return false;
        if (!found->squashing.isRunning())
            squash(*found, 14);
        return true;
    }});
}

void LevelDisplay::squash(GoalSlot& slot, double iconDepth) {
    slot.squashing = slot.view->run(squashAction());
    slot.icon->run(bobAction(iconDepth));
}

void LevelDisplay::updateTargetInfo(const std::vector<Goal>& goals) {
    // There must be at least as many goals as slots. A score goal has one slot, so only the first
    // goal is read.
    for (size_t i = 0; i < targetView.size(); ++i) {
        const int remain = goals[i].remainNum();
        targetView[i].count->stopActions(); // they would still count down from older numbers
        targetView[i].count->setScale(1);
        targetView[i].count->setText(std::to_string(std::max(remain, 0)));
        targetView[i].count->setVisible(remain > 0);
        targetView[i].tick->setVisible(remain <= 0);
    }
}

// Each new number waits for the pulse of the one before. When many wait, the pulses become faster.
void LevelDisplay::updateGoal(size_t goal, int remain) {
    if (goal >= targetView.size())
        return;
    GoalSlot& slot = targetView[goal];
    if (remain > 0) {
        const int waiting = slot.count->runningActions();
        // Up to 8 running actions give 0.05 seconds each way; 10 give 0.05 / 5 = 0.01.
        const double half = 0.05 / (waiting > 8 ? waiting / 2.0 : 1);
        // The duration of the newest pulse includes its own wait, so the pulses form a queue.
        // Three updates at once wait 0, 0.1 and 0.2 seconds.
        const double wait = slot.pulsing.isRunning() ? slot.pulsing.duration() - slot.pulsing.elapsed() : 0;
        slot.pulsing = slot.count->run(
            sequence(delay(wait), scaleTo(half, 1.15),
                     call([label = slot.count, remain] { label->setText(std::to_string(remain)); }),
                     scaleTo(half, 1)));
    }
    // At 0 the tick appears at once, without waiting for the queued pulses, which run on unseen on
    // the hidden label.
    slot.count->setVisible(remain > 0);
    slot.tick->setVisible(remain <= 0);
}

void LevelDisplay::playGoalCollected(size_t goal) {
    // While one squash runs, further arrivals start none, so the relative moves of two bobs don't
    // mix.
    if (goal < targetView.size() && !targetView[goal].squashing.isRunning())
        squash(targetView[goal], 8);
}

void LevelDisplay::pulseGoalIcon(size_t goal) {
    if (goal < targetView.size()) {
        Node& icon = *targetView[goal].icon;
        // scaleTo is absolute, so the swell is measured from the icon's own scale: 0.5 grows to
        // 0.6 and returns, three times.
        const double rest = icon.scaleX();
        icon.run(repeat(3, sequence(scaleTo(0.15, 1.2 * rest), scaleTo(0.15, rest))));
    }
}
