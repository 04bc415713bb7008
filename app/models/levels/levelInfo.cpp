#include "app/models/levels/levelInfo.h"

#include "app/config/levelConfig.h"
#include "app/event/eventBus.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/playerInfo.h"
#include "app/models/account/storedMessages.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/levels/difficultyConfig.h"
#include "app/network/rpcService.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <algorithm>

LevelInfo::LevelInfo(const Files::Path& accountFolder)
    : file(engine().files, accountFolder / "level", isWhole(StoredKind::LEVELS)) {
    if (file.content())
        progress = decodeProgress(*file.content());
    merge();
    openLevels();
    rpcService().registerModelHandler(rpc::starAwardRequest,
                                      [this](const clientToServerMsg::StarAwardRequest& request,
                                             const clientToServerMsg::AwardResponse& reply) {
                                          // A late answer may come after a later award was claimed.
                                          setStarAwardNum(std::max(request.starnum(), getLastStarAwardNum()));
                                          receiveOrder(reply.orderid(), recordsOf(reply.awarditems()));
                                          save(); // saved after the goods, so that none are lost
                                          eventBus().dispatch(eventType::fresh_task_status);
                                          eventBus().dispatch(eventType::star_award_change);
                                      });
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
    // Another phone may have a newer game with more levels. They stay in `based`, out of sight.
    std::erase_if(merged,
                  [](const auto& level) { return !isNormalLevel(level.first) && !isHideLevel(level.first); });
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
    count();
}

void LevelInfo::count() {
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
    for (const CityLevels& city : levelConfig().cities())
        for (const HideLevel& hidden : city.hideLevels)
            if (hidden.limitLevelId <= maxPassedLevelId)
                getLevelDetail(hidden.levelId);
}

// ---- The end of an attempt ----

void LevelInfo::win(int levelId, int stars, int score, std::vector<ItemRecord> rewards) {
    if (!rewards.empty()) {
        progress.rewards = std::move(rewards);
        progress.rewardNumber = std::max(progress.rewardNumber, playerInfo().record.rewardNumber) + 1;
    }
    LevelDetail& detail = getLevelDetail(levelId);
    const int bestStar = std::max(stars, detail.star);
    const int bestScore = std::max(score, detail.score);
    const int newStars = bestStar - detail.star;
    if (bestStar > detail.star || bestScore > detail.score)
        progress.wins.push_back({levelId, detail.star, bestStar, bestScore, engine().clock->seconds()});
    detail.star = bestStar;
    detail.score = bestScore;
    const bool hadFailures = detail.failAndEscapeNumBeforeWin > 0;
    detail.failNumBeforeWin = detail.failAndEscapeNumBeforeWin = 0;
    totalStar += newStars;
    if (isNormalLevel(levelId))
        maxPassedLevelId = std::max(maxPassedLevelId, levelId);
    detail.factFail = detail.difficulty;
    detail.difficulty = getInitialDifficulty(levelId);
    // Records that there are no failures now. Otherwise those before the win would come back at the next
    // start, from their record or from the server's copy.
    if (hadFailures || progress.fails.contains(levelId))
        recordFailures(detail);
    openLevels();
    save();
    receiveLevelRewards();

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

LevelSnapshot LevelInfo::snapshot() const {
    LevelSnapshot all{merged, progress.fails, agreedWins + static_cast<int>(progress.wins.size()),
                      progress.totalFailNum, progress.lastStarAwardNum};
    all.details.insert(progress.based.begin(), progress.based.end()); // also what only a newer game knows
    return all;
}

void LevelInfo::setSyncResponse(const ServerLevels& levels, SyncResult result, const LevelSnapshot& told) {
    if (progress.lastStarAwardNum == told.lastStarAwardNum)
        progress.lastStarAwardNum = levels.lastStarAwardNum;
    progress.totalFailNum += levels.totalFailNum - told.totalFailNum;
    if (result == SyncResult::OVERRIDE)
        agree(levels.based, told);
    else if (result == SyncResult::MERGE_OK)
        agree(told.details, told);
    save();
}

void LevelInfo::agree(std::map<int, LevelDetail> based, const LevelSnapshot& told) {
    const int newlyAgreed = std::max(told.winCount - agreedWins, 0);
    progress.wins.erase(progress.wins.begin(), progress.wins.begin() + newlyAgreed);
    agreedWins += newlyAgreed;
    std::erase_if(progress.fails, [&](const auto& fail) {
        const auto found = told.fails.find(fail.first);
        return found != told.fails.end() && found->second == fail.second;
    });
    progress.based = std::move(based);

    const std::map<int, LevelDetail> before = std::move(merged);
    merge();
    for (const auto& [levelId, now] : before)
        if (const auto then = told.details.find(levelId); then == told.details.end() || then->second != now) {
            LevelDetail& detail = getLevelDetail(levelId);
            const LevelDetail agreed = std::exchange(detail, now);
            detail.star = std::max(agreed.star, now.star);
            detail.score = std::max(agreed.score, now.score);
        }
    count();
}
