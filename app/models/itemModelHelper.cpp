#include "app/models/itemModelHelper.h"

#include "app/game.h"
#include "app/models/itemConfig.h"
#include "app/models/playerInfo.h"
#include "engine/files/json.h"

std::vector<AwardItem> readAwardItems(const Json& rows) {
    std::vector<AwardItem> awards;
    for (const Json& row : rows.items())
        awards.push_back({row["itemId"].integer(), row["count"].integer(), row["cdkey"].integer()});
    return awards;
}

int getGold() {
    return game().playerInfo.record().gold;
}

int getSilver() {
    return game().playerInfo.record().silver;
}

int getStrength() {
    return game().playerInfo.record().strength;
}

void receiveItems(const std::vector<AwardItem>& awards) {
    const ItemConfig& items = game().itemConfig;
    PlayerRecord& player = game().playerInfo.record();
    for (const auto& [itemId, count, cdkey] : awards)
        if (itemId == items.idEnum("lvYeZi"))
            player.silver += count;
        else if (itemId == items.idEnum("jinYeZi"))
            player.gold += count;
        else if (itemId == items.idEnum("jinYeZiClient"))
            player.gold += player.usedCdkeys.insert(cdkey).second ? items.goldAward(cdkey) : 0;
        else if (itemId == items.idEnum("tiLi"))
            player.strength += count;
        else
            player.bag[itemId] += count;
}
