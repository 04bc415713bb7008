/*
 * Fills a list with one card for each entry of a ranking, marks the player's own card by layout,
 * name and colour, and supplies the replacement names that other code for infinite runs uses too.
 */
#include "app/ui/infiniteMode/voyageRanking.h"

#include "app/language/languageConfig.h"
#include "app/models/account/accountInfo.h"
#include "app/screens/playerName.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/listView.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

namespace {
constexpr Color OWN{208, 145, 30}, OTHERS{255, 255, 255};
} // namespace

std::string nameOfFriend(int64_t accountId, const std::string& nickname) {
    return shownName(nickname, languageConfig().getString("infinite_mode_tips_6", std::to_string(accountId)));
}

int showRanking(ListView& list, const std::vector<RankEntry>& ranking) {
    list.content().removeChildren();
    int rank = 0, ownRank = 0;
    // Each entry is copied, because its nickname is replaced for display.
    for (RankEntry entry : ranking) {
        const bool isOwn = entry.accountId == accountInfo().getAccountId();
        entry.nickname =
            isOwn ? getStr("infinite_mode_tips_8") : nameOfFriend(entry.accountId, entry.nickname);
        const NodePtr row = engine().layouts.make(isOwn ? "ui/infiniteMode/rankItem_self.csb"
                                                        : "ui/infiniteMode/rankItem.csb");
        Node& card = part(*row, "card");
        // The rank is simply the position, starting at 1, so the entries must arrive sorted; equal
        // scores get different ranks.
        showInRow(card, ++rank, entry);
        for (const auto* text : {"name", "score"})
            part<Label>(card, text).setTextColor(isOwn ? OWN : OTHERS);
        if (isOwn)
            ownRank = rank;
        row->setSize(card.size());
        list.content().add(row);
    }
    list.arrange();
    return ownRank;
}

Action appearWhenLate() {
    // The action doesn't know whether an answer has come. The window itself must hide the text
    // once the list has entries.
    return sequence(delay(1), fadeIn(0.3));
}
