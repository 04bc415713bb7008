// One attempt at the level in play, or one infinite run: its board, how far the player has come, and what was
// used on the way. Each attempt is a new object, so nothing of the one before is left.
#pragma once

#include "app/attempt/playStats.h"
#include "app/scenes/game/levelBoard.h"
#include "app/stat/statService.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <vector>

class TargetIntro;
struct InfiniteModeConfig;

class Attempt {
public:
    Attempt();
    ~Attempt();
    Attempt(const Attempt&) = delete;

    // Each attempt begins with one of these. The steps, stars and goals of a level come from its design.
    void beginLevel(int designId, std::unique_ptr<LevelBoard> board);
    void beginRun(int steps, int designId, std::unique_ptr<LevelBoard> firstMap);

    LevelBoard& level() const;
    const PlayStats& stats() const { return play; }

    // ---- Steps ----
    int remainRound() const; // steps left, never below 0
    bool takeStep();         // for a clear; returns false when it is the free last tap of an infinite run
    void addSteps(int steps) { play.limitStep += steps; }
    // So many of the added steps were paid for. A step back doesn't take them away.
    void keepSteps(int steps) { play.boughtSteps += steps; }
    void endRound() { ++play.round; }

    // ---- Points and goals ----
    int getStar() const;
    bool addScore(int gain); // returns whether the level's goal is a score
    // Returns the goal for which the element counts, if any.
    std::optional<size_t> countElement(const EntityPtr& entity);
    std::vector<LogExitLevel::RemainGoal> getRemainGoal() const;

    // ---- Items ----
    const PropUseNum& propUseNum() const { return uses; }
    void countUse(int PropUseNum::*item) { ++(uses.*item); }
    // Items that last only for this attempt.
    int countTempItem(int itemId) const;
    void addTempItem(int itemId) { ++tempItems[itemId]; }
    void spendTempItem(int itemId) { --tempItems[itemId]; }

    // ---- A step back ----
    // Keeps the board and the stats from the beginning of the last two rounds. A step back restores the older
    // ones.
    void backupGameData();
    void dropBackups() { currentLevelModel = lastLevelModel = nullptr; }
    // Makes the newer board also the one to which the next step back leads.
    void repeatBackup();
    bool canStepBack() const { return lastLevelModel != nullptr; }
    void stepBack();
    // Sets the goals that the player sees to those of the rules. Must be called when nothing flies to them
    // any more, since each arrival lowers them.
    void matchGoals();

    // ---- An infinite run ----
    int drawNextMap(const InfiniteModeConfig& config); // returns a design from the group that follows
    void enterNextMap(std::unique_ptr<LevelBoard> map);

    std::unique_ptr<TargetIntro> targetIntro;
    std::function<void()> restoreCallback; // lets the tutorial go on after an item has been used

private:
    std::unique_ptr<LevelBoard> currentLevel;
    PlayStats play;
    PropUseNum uses;
    std::map<int, int> tempItems; // their number, by item id
    std::shared_ptr<const LevelModel> currentLevelModel, lastLevelModel;
    PlayStats currentStats, lastStats;
};
