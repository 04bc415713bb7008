// The cities of the player's journey: the stars that were won in each one's levels, to pay for its buildings.
#pragma once

#include "base/current.h"
#include "engine/files/keptFile.h"

#include <map>

class CityBuildInfoHelper final : public Current<CityBuildInfoHelper> {
public:
    explicit CityBuildInfoHelper(const Files::Path& accountFolder);

    int getCityStarsNum(int cityId) const;
    void setCityStarsNum(int cityId, int stars);

private:
    bool read(std::string_view text);
    void save();

    std::map<int, int> stars; // by city, from 1 on
    KeptFile file;
};

inline CityBuildInfoHelper& cityBuildInfoHelper() {
    return CityBuildInfoHelper::alive();
}
