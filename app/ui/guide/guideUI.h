// The tutorial, as a level asks for it. It has no guides yet.
#pragma once

#include <functional>

enum class GuideTimePoint { GAME_BEGIN_ROUND };

// The situation in which a guide may start.
struct GuideCondition {
    int levelId = 0;
    int round = 1;
    bool isInfiniteMode = false;
    int levelMapId = 0;
};

inline bool hasGuideInGame(const GuideCondition&) {
    return false;
}
// Starts the guide that fits, if any; `callback` follows its last step.
inline void checkGuide(GuideTimePoint, const GuideCondition&, const std::function<void()>& = {}) {}
