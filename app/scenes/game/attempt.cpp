/*
 * Holds the board in play together with the stats that belong to it. beginLevel or beginRun has to
 * come first, since the other steps read the board or the limits set there. There are two sets of
 * goals: those in `play`, which the player sees, and those in the model's stats, which the rules
 * go by and which may be ahead. Going back a step restores the model and the stats together, from
 * backups taken at the same moment.
 */
#include "app/scenes/game/attempt.h"

#include "app/config/infiniteModeConfig.h"
#include "app/scenes/game/play/targetIntro.h"
#include "base/errors.h"

#include <algorithm>
#include <utility>

// Defined here and not in the header, where TargetIntro is only declared: the unique_ptr needs the
// whole type to destroy it.
Attempt::Attempt() = default;

Attempt::~Attempt() = default;

void Attempt::beginLevel(int designId, std::unique_ptr<LevelBoard> board) {
    currentLevel = std::move(board);
    // Read through currentLevel, since `board` is empty after the move.
    const LevelDesign& design = *currentLevel->design;
    play.levelMapId = designId;
    play.limitStep = design.steps;
    play.star = design.stars;
    play.goals = std::vector<Goal>(design.goals.begin(), design.goals.end());
}

void Attempt::beginRun(int steps, int designId, std::unique_ptr<LevelBoard> firstMap) {
    currentLevel = std::move(firstMap);
    play.levelMapId = designId;
    play.limitStep = steps;
}

LevelBoard& Attempt::level() const {
    // Fails only when the level has lost its design since an earlier attempt.
    require(currentLevel != nullptr, "The attempt has no board");
    return *currentLevel;
}

// ---- Steps ----

int Attempt::remainRound() const {
    return std::max(play.limitStep - play.usedSteps, 0);
}

bool Attempt::takeStep() {
    // Reading the flag also clears it, so the free tap works once and leaves usedSteps alone.
    if (std::exchange(play.hasLastTap, false))
        return false;
    ++play.usedSteps;
    return true;
}

// ---- Points and goals ----

int Attempt::getStar() const {
    // Counts the thresholds reached: with 1000, 2000 and 3000, a score of 2500 gives two stars.
    return static_cast<int>(
        std::ranges::count_if(play.star, [this](int least) { return play.totalScore >= least; }));
}

bool Attempt::addScore(int gain) {
    play.totalScore += gain;
    // Only the first goal hears of points. The check for an empty list must come before front().
    return !play.goals.empty() && play.goals.front().handleScore(gain);
}

std::optional<size_t> Attempt::countElement(const EntityPtr& entity) {
    const auto* const element = dynamic_cast<const BaseElement*>(entity.get());
    if (!element || !entity->isGoal())
        return {};
    // Goal indices count from 1. An index of 0 wraps round to the largest size_t, so the check
    // below refuses it along with those past the end.
    const size_t goal = static_cast<size_t>(entity->getGoalIndex()) - 1;
    if (goal >= play.goals.size())
        return {};
    play.goals[goal].handleClearElement(*element);
    return goal;
}

std::vector<LogExitLevel::RemainGoal> Attempt::getRemainGoal() const {
    constexpr int LONGEST_WAY = 9; // counted for a pea pod that hasn't come yet
    const LevelModel& model = currentLevel->getModel();
    const auto countHp = [&model](ElementType type) {
        int sum = 0;
        for (const ElementPtr& element : model.getElementsByType(type))
            sum += element->getHp();
        return sum;
    };
    std::vector<LogExitLevel::RemainGoal> goals;
    // The rules' goals, since pieces may still fly to those that the player sees.
    for (size_t i = 0; i < play.goals.size(); ++i) {
        const Goal& goal = model.stats.goals[i];
        int num = goal.remainNum();
        switch (goal.getType()) {
        case GoalType::BOSS:
            num = countHp(ElementType::BOSS);
            break;
        case GoalType::FENG_CHE:
            num = countHp(ElementType::FENG_CHE);
            break;
        case GoalType::PEAPOD: {
            const ElementList pods = model.getElementsByType(ElementType::PEAPOD);
            // With three pods to collect and one on the board, four cells from its goal, this
            // gives (3 - 1) * 9 + 4 = 22.
            num = (num - static_cast<int>(pods.size())) * LONGEST_WAY;
            for (const ElementPtr& pod : pods)
                num += model.getDistanceToCollectionGrid(*pod);
            break;
        }
        case GoalType::SCORE:
            num /= 100;
            break;
        case GoalType::BEAR:
            num = model.getNumOfBearCoveredGrids();
            break;
        default:
            break;
        }
        // More pods on the board than are still needed would make the number negative.
        goals.push_back({goal.getType(), std::max(num, 0)});
    }
    return goals;
}

// ---- Items ----

int Attempt::countTempItem(int itemId) const {
    const auto found = tempItems.find(itemId);
    return found != tempItems.end() ? found->second : 0;
}

// ---- A step back ----

void Attempt::backupGameData() {
    // The newer backup becomes the older one and the present board takes its place. After the
    // first call the older one is still null, so canStepBack stays false until the second.
    lastLevelModel =
        std::exchange(currentLevelModel, std::make_shared<const LevelModel>(currentLevel->getModel()));
    lastStats = std::exchange(currentStats, play);
}

void Attempt::repeatBackup() {
    lastLevelModel = currentLevelModel;
    lastStats = currentStats;
}

void Attempt::stepBack() {
    currentLevel->controler->restoreModel(*lastLevelModel);
    // Bought steps must survive the restore. If the backup had a limit of 25 and none bought, and
    // 5 were bought since, the limit becomes 25 + 5 - 0 = 30. Steps added without keepSteps are
    // lost.
    const int bought = play.boughtSteps;
    play = lastStats;
    play.limitStep += bought - play.boughtSteps;
    play.boughtSteps = bought;
}

void Attempt::matchGoals() {
    const std::vector<Goal>& goals = currentLevel->getModel().stats.goals;
    for (size_t i = 0; i < play.goals.size(); ++i)
        play.goals[i].setRemainNum(goals[i].remainNum());
}

// ---- An infinite run ----

int Attempt::drawNextMap(const InfiniteModeConfig& config) {
    // Drawing also moves the run on to the next group, so call this once for each map.
    play.currentLevelNumber = config.groupAfter(play.currentLevelNumber);
    return config.drawLevel(play.currentLevelNumber);
}

void Attempt::enterNextMap(std::unique_ptr<LevelBoard> map) {
    // The old board knows the id of the map that follows, so this must be read before the board is
    // replaced.
    play.levelMapId = currentLevel->nextLevelMapId;
    currentLevel = std::move(map);
    ++play.levelNo;
    // A player who arrives without steps gets one free tap, except in a reward level; takeStep
    // uses it up.
    play.hasLastTap = !currentLevel->controler->isRewardLevel() && remainRound() <= 0;
}
