// How far the player has come. Until the models are loaded there is no level to play.
#pragma once

#include <map>

class LevelInfo {
public:
    void init() { isLoaded = true; }

    int getMaxPassedLevelId() const { return stars.empty() ? 0 : stars.rbegin()->first; }
    // The one after the highest passed level; 0 while nothing is loaded.
    int getMaxPlayableLevelId() const { return isLoaded ? getMaxPassedLevelId() + 1 : 0; }
    int getTotalStar() const {
        int total = 0;
        for (const auto& [levelId, count] : stars)
            total += count;
        return total;
    }

private:
    bool isLoaded = false;
    std::map<int, int> stars; // of each passed level
};
