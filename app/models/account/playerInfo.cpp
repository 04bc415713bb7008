#include "app/models/account/playerInfo.h"

#include "app/event/eventBus.h"
#include "app/models/account/accountSum.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/playerSync.h"
#include "app/models/account/storedMessages.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
#include "app/network/rpcService.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <fmt/format.h>

#include <algorithm>
#include <random>
#include <utility>

using clientToServerMsg::AwardResponse;

namespace {

constexpr int HEAD_IMAGES = 6; // a new player gets one of the first, and may choose from more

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
    startAnew(record, makePhoneId());
    if (!record.agreedSum && record.needServerData)
        record.agreedSum = sumOf(PlayerRecord()); // what a new player starts with doesn't count as won
    if (!isPossibleMaxStrength(record.maxStrength))
        record.maxStrength = PlayerRecord().maxStrength;
    rpcService().registerModelHandler(rpc::infiniteModeAwardRequest,
                                      [](const auto&, const AwardResponse& reply) {
                                          receiveOrder(reply.orderid(), recordsOf(reply.awarditems()));
                                      });
    rpcService().registerModelHandler(rpc::getUpdatePrize, [this](const auto&, const AwardResponse& reply) {
        setUpdateVersion(""); // done first, so that `receiveOrder` saves both at once
        receiveOrder(reply.orderid(), recordsOf(reply.awarditems()));
        eventBus().dispatch(eventType::get_update_prize);
    });
}

void PlayerInfo::saveToFile() {
    std::string content = encode(record);
    if (content != file.content()) {
        // An older state of the file may come back one day. This tells which of the two is the later one.
        record.changeTime = std::max(record.changeTime + 1, engine().clock->seconds());
        content = encode(record);
    }
    file.save(std::move(content));
}

void PlayerInfo::saveToDisk(std::function<void(bool)> callback) {
    saveToFile();
    saving = engine().timers.every(0, [this, save = file.lastSave(), callback = std::move(callback)](double) {
        const std::optional<bool> isSaved = file.wasWritten(save);
        if (!isSaved)
            return;
        saving.stop();
        callback(*isSaved);
    });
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
