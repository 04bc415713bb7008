#include "app/models/levels/difficultyConfig.h"

#include "app/config/levelConfig.h"
#include "app/models/levels/levelInfo.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int LEVELS_BEFORE = 5;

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
    double sum = 0;
    const int start = std::max(levelId - LEVELS_BEFORE, first);
    for (int before = start; before < levelId; ++before)
        sum += (factFailures(before) + 1.0) / (levelConfig().expectedFailures(before).value_or(0) + 1.0);
    return sum / (levelId - start);
}

int getInitialDifficulty(int levelId) {
    const auto expected = levelConfig().expectedFailures(levelId);
    if (!expected)
        return 0;
    const double excess = getSkillValue(levelId) - 1;
    return static_cast<int>(std::floor(std::max(*expected * excess + std::clamp(excess, 0.5, 2.0), 0.0)));
}

int getDifficulty(int levelId) {
    if (!levelConfig().expectedFailures(levelId))
        return 0;
    LevelDetail& detail = levelInfo().getLevelDetail(levelId);
    if (detail.difficulty == LevelDetail::UNSET)
        detail.difficulty = getInitialDifficulty(levelId);
    return detail.difficulty;
}
