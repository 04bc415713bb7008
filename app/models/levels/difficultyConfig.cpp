#include "app/models/levels/difficultyConfig.h"

#include "app/config/levelConfig.h"
#include "app/game/levels/startDifficulty.h"
#include "app/models/levels/levelInfo.h"

#include <algorithm>

namespace {

int factFailures(int levelId) {
    LevelDetail& detail = levelInfo().getLevelDetail(levelId);
    if (detail.factFail == LevelDetail::UNSET)
        detail.factFail = detail.failAndEscapeNumBeforeWin;
    return detail.factFail;
}

} // namespace

double getSkillValue(int levelId) {
    const int first = levelId >= HIDE_LEVEL_ID_START ? HIDE_LEVEL_ID_START : 1;
    if (levelId == first || !levelConfig().expectedFailures(levelId))
        return 1;
    std::vector<FaredLevel> levels;
    for (int before = std::max(levelId - LEVELS_THAT_TELL, first); before < levelId; ++before)
        levels.push_back({factFailures(before), levelConfig().expectedFailures(before).value_or(0)});
    return skillValueOf(levels);
}

int getInitialDifficulty(int levelId) {
    const auto expected = levelConfig().expectedFailures(levelId);
    return expected ? startDifficulty(*expected, getSkillValue(levelId)) : 0;
}

int getDifficulty(int levelId) {
    if (!levelConfig().expectedFailures(levelId))
        return 0;
    LevelDetail& detail = levelInfo().getLevelDetail(levelId);
    if (detail.difficulty == LevelDetail::UNSET)
        detail.difficulty = getInitialDifficulty(levelId);
    return detail.difficulty;
}
