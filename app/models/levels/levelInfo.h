// How far the player has come: the best result of every level, and what was lost on the way.
//
// The game plays without a server and tells it later. So the file keeps what the server has agreed to apart
// from what has happened since; screens see both merged. Each win, loss and escape is saved at once.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/models/levels/levelRecords.h"
#include "base/current.h"
#include "engine/files/keptFile.h"

#include <vector>

class LevelInfo final : public Current<LevelInfo> {
public:
    explicit LevelInfo(const Files::Path& accountFolder);

    // Makes a detail for a level that has none yet.
    LevelDetail& getLevelDetail(int levelId);
    const std::map<int, LevelDetail>& getAllLevelDetail() const { return merged; } // by level id
    static bool isLevelPassed(const LevelDetail& detail) { return detail.star > 0 || detail.score > 0; }

    int getTotalStar() const { return totalStar; }
    int getMaxPassedLevelId() const {
        return maxPassedLevelId;
    }                                // of the normal levels; 0 before the first win
    int getChallengeLevelId() const; // the one after that; 0 after the last
    int getMaxPlayableLevelId() const;

    // How an attempt at a level ended. What a win has earned goes to the player at once, or with the next
    // start when the game is killed.
    void win(int levelId, int stars, int score, std::vector<ItemRecord> rewards = {});
    void lose(int levelId);
    void escape(int levelId); // left before the end

    int getTotalFailNum() const { return progress.totalFailNum; }
    // The stars for which the last award was claimed.
    int getLastStarAwardNum() const { return progress.lastStarAwardNum; }
    void setStarAwardNum(int stars) { progress.lastStarAwardNum = stars; }

    // ---- With the server ----

    // Its wins and fails are what the server doesn't know yet.
    const LevelProgress& getProgress() const { return progress; }
    LevelSnapshot snapshot() const;
    // It was told `told`. When it has the same now, that is agreed; when it overrides, its levels take the
    // place of the player's. What has happened since it was told stays.
    void setSyncResponse(const ServerLevels& levels, SyncResult result, const LevelSnapshot& told);

    void save();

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
    int agreedWins = 0; // that were in `progress` since the player was loaded
};

inline LevelInfo& levelInfo() {
    return LevelInfo::alive();
}
