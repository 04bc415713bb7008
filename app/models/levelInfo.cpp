#include "app/models/levelInfo.h"

#include "app/config/levelConfig.h"
#include "app/event/eventBus.h"
#include "app/models/cityBuildInfoHelper.h"
#include "app/models/difficultyConfig.h"
#include "app/models/playerInfo.h"
#include "app/models/storedMessages.h"
#include "engine/engine.h"

#include <algorithm>

LevelInfo::LevelInfo(const Files::Path& accountFolder)
    : file(engine().files, accountFolder / "level", isWholeMessage) {
    if (file.content())
        progress = decodeProgress(*file.content());
    merge();
    openLevels();
}

void LevelInfo::save() {
    file.save(encode(progress));
}

// ---- What screens see ----

LevelDetail& LevelInfo::getLevelDetail(int levelId) {
    return merged.try_emplace(levelId, LevelDetail{.levelId = levelId}).first->second;
}

int LevelInfo::getChallengeLevelId() const {
    return maxPassedLevelId < NORMAL_LEVEL_ID_END ? maxPassedLevelId + 1 : UNOPEN_NORMAL_LEVEL_ID;
}

int LevelInfo::getMaxPlayableLevelId() const {
    return std::min(maxPassedLevelId + 1, NORMAL_LEVEL_ID_END);
}

void LevelInfo::merge() {
    merged = progress.based;
    for (const WinRecord& win : progress.wins) {
        LevelDetail& detail = getLevelDetail(win.levelId);
        detail.star = std::max(detail.star, win.toStar);
        detail.score = std::max(detail.score, win.highScore);
    }
    for (const auto& [levelId, fail] : progress.fails)
        if (const auto found = merged.find(levelId); found != merged.end()) {
            LevelDetail& detail = found->second;
            detail.failNumBeforeWin = fail.failNumBeforeWin;
            detail.failAndEscapeNumBeforeWin = fail.failAndEscapeNumBeforeWin;
            detail.factFail = fail.factFail;
            detail.difficulty = fail.difficulty;
        }

    totalStar = 0;
    maxPassedLevelId = 0;
    for (const auto& [levelId, detail] : merged) {
        totalStar += detail.star;
        if (isNormalLevel(levelId) && isLevelPassed(detail))
            maxPassedLevelId = levelId;
    }
}

void LevelInfo::openLevels() {
    if (const int challenge = getChallengeLevelId(); challenge != UNOPEN_NORMAL_LEVEL_ID)
        getLevelDetail(challenge);
    for (const City& city : levelConfig().cities())
        for (const HideLevel& hidden : city.hideLevels)
            if (hidden.limitLevelId <= maxPassedLevelId)
                getLevelDetail(hidden.levelId);
}

// ---- The end of an attempt ----

void LevelInfo::win(int levelId, int stars, int score) {
    LevelDetail& detail = getLevelDetail(levelId);
    const int bestStar = std::max(stars, detail.star);
    const int bestScore = std::max(score, detail.score);
    const int newStars = bestStar - detail.star;
    if (bestStar > detail.star || bestScore > detail.score)
        progress.wins.push_back({levelId, detail.star, bestStar, bestScore, engine().clock->seconds()});
    detail.star = bestStar;
    detail.score = bestScore;
    detail.failNumBeforeWin = detail.failAndEscapeNumBeforeWin = 0;
    totalStar += newStars;
    if (isNormalLevel(levelId))
        maxPassedLevelId = std::max(maxPassedLevelId, levelId);
    detail.factFail = detail.difficulty;
    detail.difficulty = getInitialDifficulty(levelId);
    // Otherwise the next start would bring the failures before the win back.
    if (progress.fails.contains(levelId))
        recordFailures(detail);
    openLevels();
    save();

    if (newStars > 0) {
        const int cityId = levelConfig().getMapIdByLevelId(levelId);
        cityBuildInfoHelper().setCityStarsNum(cityId,
                                              cityBuildInfoHelper().getCityStarsNum(cityId) + newStars);
    }
    eventBus().dispatch(eventType::fresh_task_status);
}

void LevelInfo::lose(int levelId) {
    ++progress.totalFailNum;
    ++getLevelDetail(levelId).failNumBeforeWin;
    escape(levelId);
}

void LevelInfo::escape(int levelId) {
    LevelDetail& detail = getLevelDetail(levelId);
    ++detail.failAndEscapeNumBeforeWin;
    detail.difficulty = std::max(detail.difficulty, 0) + 1;
    recordFailures(detail);
    save();
    playerInfo().increaseRecommendPropCount(levelId);
}

void LevelInfo::recordFailures(const LevelDetail& detail) {
    progress.fails[detail.levelId] = {detail.levelId, detail.failNumBeforeWin,
                                      detail.failAndEscapeNumBeforeWin, detail.factFail, detail.difficulty};
}

// ---- With the server ----

void LevelInfo::setSyncResponse(int starAwardNum, int totalFailNum, SyncResult result,
                                const std::vector<LevelDetail>& servers) {
    progress.lastStarAwardNum = starAwardNum;
    progress.totalFailNum = totalFailNum;
    if (result == SyncResult::MERGE_OK) {
        agree(merged);
    } else if (result == SyncResult::OVERRIDE) {
        std::map<int, LevelDetail> based;
        for (const LevelDetail& detail : servers)
            based[detail.levelId] = detail;
        agree(std::move(based));
    }
    save();
}

void LevelInfo::agree(std::map<int, LevelDetail> based) {
    progress.based = std::move(based);
    progress.wins.clear();
    progress.fails.clear();
    merge();
}
