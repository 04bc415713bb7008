#include "app/models/account/playerInfo.h"

#include "app/models/account/accountSum.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/storedMessages.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
#include "app/network/rpcService.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <fmt/format.h>

#include <algorithm>
#include <random>

using clientToServerMsg::AwardResponse;

namespace {

constexpr int HEAD_IMAGES = 6;

// The game's own random numbers won't do: two phones may draw the same ones.
std::string makePhoneId() {
    std::random_device device;
    return fmt::format("{:08x}{:08x}", device(), device());
}

} // namespace

PlayerInfo::PlayerInfo(const Files::Path& accountFolder)
    : file(engine().files, accountFolder / "playerInfo", isWhole(StoredKind::PLAYER)),
      loadTime(engine().clock->seconds()) {
    record = file.content() ? decodePlayer(*file.content()) : getNewPlayerData();
    if (record.phone.empty())
        record.phone = makePhoneId();
    if (!record.agreedSum && record.needServerData)
        record.agreedSum = sumOf(PlayerRecord()); // what a new player starts with doesn't count as won
    if (!isPossibleMaxStrength(record.maxStrength))
        record.maxStrength = PlayerRecord().maxStrength;
    noteSavedOrders();
    rpcService().registerModelHandler(rpc::infiniteModeAwardRequest,
                                      [](const auto&, const AwardResponse& reply) {
                                          receiveOrder(reply.orderid(), recordsOf(reply.awarditems()));
                                      });
    rpcService().registerModelHandler(rpc::getUpdatePrize, [this](const auto&, const AwardResponse& reply) {
        setUpdateVersion(""); // done first, so that `receiveOrder` saves both at once
        receiveOrder(reply.orderid(), recordsOf(reply.awarditems()));
    });
}

void PlayerInfo::saveToFile() {
    file.save(encode(record));
    noteSavedOrders();
}

void PlayerInfo::noteSavedOrders() {
    if (savedOrders.empty() || savedOrders.rbegin()->second != record.receivedOrders)
        savedOrders[file.lastSave()] = record.receivedOrders;
}

std::vector<std::string> PlayerInfo::getOrdersToConfirm() {
    const auto notThere = savedOrders.upper_bound(file.lastOnDisk());
    if (notThere == savedOrders.begin())
        return {};
    savedOrders.erase(savedOrders.begin(), std::prev(notThere));
    std::vector<std::string> orders = savedOrders.begin()->second;
    std::erase_if(orders, [this](const std::string& orderId) {
        return std::ranges::find(record.receivedOrders, orderId) == record.receivedOrders.end();
    });
    return orders;
}

bool PlayerInfo::isRecommendProp(int levelId) const {
    const auto found = record.recommendPropCounts.find(levelId);
    const int failures = found == record.recommendPropCounts.end() ? 0 : found->second;
    return failures >= (levelId <= 100 ? 2 : 3);
}

PlayerRecord getNewPlayerData() {
    PlayerRecord player;
    player.headImage = engine().random.integer(1, HEAD_IMAGES);
    player.lastStrengthRecoverTime = player.lastRoutineTime = engine().clock->seconds();
    player.needServerData = true;
    return player;
}
