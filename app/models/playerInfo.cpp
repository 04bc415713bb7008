#include "app/models/playerInfo.h"

#include "app/game.h"
#include "app/models/accountInfo.h"
#include "app/models/itemModelHelper.h"
#include "app/network/rpcService.h"
#include "engine/engine.h"
#include "engine/files/json.h"

namespace {

Files::Path recordFile() {
    return game().accountInfo.getAccountPath() / "playerInfo";
}

} // namespace

void PlayerInfo::init() {
    game().rpcService.registerModelHandler("getUpdatePrize", [this](const Json& reply) {
        receiveItems(readAwardItems(reply["awardItems"]));
        setUpdateVersion("");
    });
    PlayerRecord& player = stored.emplace();
    if (!engine().files.exists(recordFile()))
        return;
    const Json saved = readJson(engine().files, recordFile());
    player.gold = saved["gold"].integer(player.gold);
    player.silver = saved["silver"].integer(player.silver);
    player.strength = saved["strength"].integer(player.strength);
    player.payAmount = saved["payAmount"].integer(player.payAmount);
    player.enableMusic = saved["setting"]["enableMusic"].boolean(true);
    player.enableSoundEffect = saved["setting"]["enableSoundEffect"].boolean(true);
    player.lastUpdateVersion = saved["lastUpdateVersion"].text();
    for (const AwardItem& item : readAwardItems(saved["bag"]))
        player.bag[item.itemId] += item.count;
    for (const Json& cdkey : saved["usedCdkeys"].items())
        player.usedCdkeys.insert(cdkey.integer());
}

PlayerRecord& PlayerInfo::record() {
    require(stored.has_value(), "The player hasn't logged in yet");
    return *stored;
}

const PlayerRecord& PlayerInfo::record() const {
    return const_cast<PlayerInfo&>(*this).record();
}

bool PlayerInfo::saveToFile() const {
    const PlayerRecord& player = record();
    Json::List bag;
    for (const auto& [itemId, count] : player.bag)
        bag.push_back(Json{{"itemId", itemId}, {"count", count}});
    const Json saved{
        {"gold", player.gold},
        {"silver", player.silver},
        {"strength", player.strength},
        {"payAmount", player.payAmount},
        {"setting",
         Json{{"enableMusic", player.enableMusic}, {"enableSoundEffect", player.enableSoundEffect}}},
        {"lastUpdateVersion", player.lastUpdateVersion},
        {"bag", bag},
        {"usedCdkeys", Json::List(player.usedCdkeys.begin(), player.usedCdkeys.end())},
    };
    return engine().files.write(recordFile(), writeJson(saved, JsonForm::INDENTED));
}
