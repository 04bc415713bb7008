// How far the player has come: the best result of every level, and the failures.
//
// The game is played offline, and the server is told later. So the file keeps the results that the server has
// confirmed apart from those that came later, and screens see both merged. Each win, loss and escape is saved
// at once.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/models/levels/levelRecords.h"
#include "base/current.h"
#include "engine/files/keptFile.h"

#include <vector>

class LevelInfo final : public Current<LevelInfo> {
public:
    explicit LevelInfo(const Files::Path& accountFolder);

    // Creates an empty detail for a level that has none yet.
    LevelDetail& getLevelDetail(int levelId);
    const std::map<int, LevelDetail>& getAllLevelDetail() const { return merged; } // by level id
    static bool isLevelPassed(const LevelDetail& detail) { return detail.star > 0 || detail.score > 0; }

    int getTotalStar() const { return totalStar; }
    // The highest normal level passed; 0 before the first win.
    int getMaxPassedLevelId() const { return maxPassedLevelId; }
    int getChallengeLevelId() const; // the next level to pass; 0 after the last
    int getMaxPlayableLevelId() const;

    // Record how an attempt at a level ended. The rewards of a win are given to the player at once; if the
    // game is killed before that, at the next start.
    void win(int levelId, int stars, int score, std::vector<ItemRecord> rewards = {});
    void lose(int levelId);
    void escape(int levelId); // the player left before the end

    int getTotalFailNum() const { return progress.totalFailNum; }
    // How many stars the last claimed award needed.
    int getLastStarAwardNum() const { return progress.lastStarAwardNum; }
    void setStarAwardNum(int stars) { progress.lastStarAwardNum = stars; }

    // ---- With the server ----

    // Its wins and fails are those that the server doesn't know yet.
    const LevelProgress& getProgress() const { return progress; }
    LevelSnapshot snapshot() const;
    // Takes the server's answer to `told`. The answer may confirm the phone's levels or replace them. What
    // has happened since `told` was sent is kept in both cases.
    void setSyncResponse(const ServerLevels& levels, SyncResult result, const LevelSnapshot& told);

    void save();
    bool isStorageFull() const { return file.hasFailed(); }

private:
    void merge();
    void openLevels();
    void recordFailures(const LevelDetail& detail);
    void agree(std::map<int, LevelDetail> based, const LevelSnapshot& told);
    void count();

    KeptFile file;
    LevelProgress progress;
    std::map<int, LevelDetail> merged;
    int maxPassedLevelId = 0;
    int totalStar = 0;
    int agreedWins = 0; // how many wins the server has confirmed since the player was loaded
};

inline LevelInfo& levelInfo() {
    return LevelInfo::alive();
}
