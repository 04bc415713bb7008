// The cities of the player's journey: the stars that were won in each one's levels, to pay for its buildings.
#pragma once

#include "app/network/rpcEnum.h"
#include "base/current.h"
#include "engine/files/keptFile.h"

#include <functional>
#include <map>
#include <memory>

class CityBuildInfoHelper final : public Current<CityBuildInfoHelper> {
public:
    explicit CityBuildInfoHelper(const Files::Path& accountFolder);

    int getCityStarsNum(int cityId) const;
    void setCityStarsNum(int cityId, int stars);
    // Every star that was won counts, also one that came from another phone.
    void countWonStars();

    // Takes over what the server knows of the cities; a phone without any asks for all of it when
    // `needServerData` says so. The callback hears how it went.
    void sync(bool needServerData, std::function<void(ErrorCode)> callback = {});

private:
    bool read(std::string_view text);
    void save();

    std::map<int, int> stars; // by city, from 1 on
    KeptFile file;
    bool isSynced = false;
    std::shared_ptr<void> life = std::make_shared<char>(); // for answers that come too late
};

inline CityBuildInfoHelper& cityBuildInfoHelper() {
    return CityBuildInfoHelper::alive();
}
