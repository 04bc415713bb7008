/*
 * Fills a row with rewards and sends them flying, matching them to the row's parts by name: the
 * reward at index i belongs to the part called i + 1.
 */
#include "app/ui/city/awardRow.h"

#include "app/config/itemConfig.h"
#include "app/ui/award/awardAnimation.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

#include <memory>
#include <string>

void showAwards(Node& row, const std::vector<AwardItem>& awards) {
    for (const NodePtr& place : row.children()) {
        // atoi gives 0 for a name that doesn't begin with a number, so 0 marks a part that holds
        // no reward.
        const size_t number = static_cast<size_t>(std::atoi(place->name.c_str()));
        if (number == 0)
            continue; // decoration
        place->setVisible(number <= awards.size());
        if (number > awards.size())
            continue;
        const AwardItem& award = awards[number - 1];
        if (const ItemRow* const item = itemConfig().getById(award.itemId))
            part<Sprite>(*place, "icon").setPicture(item->icon);
        part<Label>(*place, "count").setText("x" + std::to_string(award.count));
    }
}

void flyAwards(Node& row, const std::vector<AwardItem>& awards, const std::function<void()>& callback) {
    // The animations share this counter, which outlives the call. With 3 rewards it falls to 2, 1
    // and 0, and the last arrival calls back. An empty list starts no animation, so nothing calls
    // back.
    const auto flying = std::make_shared<size_t>(awards.size());
    for (size_t i = 0; i < awards.size(); ++i)
        playAwardAnimation({awards[i]}, part(row, std::to_string(i + 1)).worldPosition(), [flying, callback] {
            if (--*flying == 0)
                callback();
        });
}
