/*
 * Keeps the count of stars for each city in a map that is filled from a file, raised to what the
 * levels prove, and merged with the server's counts in `sync`. Changes made through
 * `setCityStarsNum` are written at once.
 */
#include "app/models/cityBuildInfoHelper.h"

#include "app/config/levelConfig.h"
#include "app/models/levelInfo.h"
#include "app/models/tableText.h"
#include "app/network/rpcService.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <algorithm>

using namespace clientToServerMsg;

// `read` writes to `stars`, which is declared before `file` and so exists by the time the callback
// can run.
CityBuildInfoHelper::CityBuildInfoHelper(const Files::Path& accountFolder)
    : file(engine().files, accountFolder / "city/city_build_info",
           [this](std::string_view text) { return read(text); }) {
    // The levels are right where the game was killed between the two files, or this one is lost.
    countWonStars();
}

void CityBuildInfoHelper::countWonStars() {
    // As long as no star can be spent.
    std::map<int, int> won;
    for (const auto& [levelId, detail] : levelInfo().getAllLevelDetail())
        won[levelConfig().getMapIdByLevelId(levelId)] += detail.star;
    // The count only ever rises here: a saved 12 stays when the levels add up to 10, and becomes
    // 15 when they add up to 15.
    for (const auto& [cityId, count] : won)
        stars[cityId] = std::max(stars[cityId], count);
}

int CityBuildInfoHelper::getCityStarsNum(int cityId) const {
    const auto found = stars.find(cityId);
    return found == stars.end() ? 0 : found->second;
}

void CityBuildInfoHelper::setCityStarsNum(int cityId, int count) {
    stars[cityId] = count;
    save();
}

bool CityBuildInfoHelper::read(std::string_view text) {
    const auto table = readTable(text);
    if (!table)
        return false;
    // The city is taken from the key; `mapId` isn't read.
    for (const auto& [cityId, city] : table->members())
        stars[std::atoi(cityId.c_str())] = city["cityStars"].integer();
    return true;
}

void CityBuildInfoHelper::sync(bool needServerData, std::function<void(ErrorCode)> callback) {
    SynchronizeCityInfoRequest request;
    request.set_needserverdata(needServerData && !file.content() && !isSynced);
    // `then` is a copy of the counts at sending, needed to tell which stars were won while the
    // answer was on its way.
    const auto onReply = [this, then = stars, callback = std::move(callback),
                          alive = std::weak_ptr(life)](const SynchronizeCityInfoResponse& reply) {
        if (!alive.expired() && errorCodeOf(reply) == ErrorCode::SUCCESS) {
            isSynced = true;
            for (const auto& city : reply.cities()) {
                const auto told = then.find(city.cityid());
                // With 10 stars at sending, 13 now and 20 from the server, 3 were won since, which
                // makes 23.
                const int wonSince = getCityStarsNum(city.cityid()) - (told == then.end() ? 0 : told->second);
                stars[city.cityid()] = city.citystars() + wonSince;
            }
            countWonStars();
        }
        // The caller hears of the result even when the request failed or this object is gone.
        if (callback)
            callback(errorCodeOf(reply));
    };
    rpcService().request(rpc::synchronizeCityInfoRequest, request, onReply);
}

void CityBuildInfoHelper::save() {
    Json cities;
    for (const auto& [cityId, count] : stars)
        cities.set(std::to_string(cityId), Json{{"mapId", cityId}, {"cityStars", count}});
    file.save(writeTable(cities, TableKeys::NUMBERS_BARE));
}
