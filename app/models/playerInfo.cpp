#include "app/models/playerInfo.h"

#include "app/game.h"
#include "app/models/accountInfo.h"
#include "engine/engine.h"
#include "engine/files/json.h"

namespace {

Files::Path recordFile() {
    return game().accountInfo.getAccountPath() / "playerInfo";
}

} // namespace

void PlayerInfo::init() {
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
    const Json saved{
        {"gold", player.gold},
        {"silver", player.silver},
        {"strength", player.strength},
        {"payAmount", player.payAmount},
        {"setting",
         Json{{"enableMusic", player.enableMusic}, {"enableSoundEffect", player.enableSoundEffect}}},
        {"lastUpdateVersion", player.lastUpdateVersion},
        {"usedCdkeys", Json::List(player.usedCdkeys.begin(), player.usedCdkeys.end())},
    };
    return engine().files.write(recordFile(), writeJson(saved, JsonForm::INDENTED));
}
