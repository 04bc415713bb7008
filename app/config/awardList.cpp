/*
 * Turns the codenames in a table's rewards into item ids by asking itemConfig, which must
 * therefore hold its rows before a table with rewards is read.
 */
#include "app/config/awardList.h"

#include "app/config/itemConfig.h"

std::vector<AwardItem> readAwards(Properties& table, std::string_view key) {
    std::vector<AwardItem> awards;
    for (const SourceValue& award : table.entries(key)) {
        const ItemRow* const item = itemConfig().getByCodename(award.key);
        if (item && award.isWhole(1))
            awards.push_back({item->id, static_cast<int>(award.number)});
        else
            table.fault(award, "\"" + award.key + "\" is no item, or not so many of it");
    }
    return awards;
}
