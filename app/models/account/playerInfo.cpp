#include "app/models/account/playerInfo.h"

#include "app/models/account/messageRecords.h"
#include "app/models/account/storedMessages.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/network/rpcService.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

using clientToServerMsg::AwardResponse;

namespace {

constexpr int HEAD_IMAGES = 6;

} // namespace

PlayerInfo::PlayerInfo(const Files::Path& accountFolder)
    : file(engine().files, accountFolder / "playerInfo", isWholeMessage),
      loadTime(engine().clock->seconds()) {
    record = file.content() ? decodePlayer(*file.content()) : getNewPlayerData();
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
