/*
 * Fills one row of a ranking with a medal or a number, the player's picture and name, and the
 * score. The picture paths are built from numbers.
 */
#include "app/ui/ranking.h"

#include "app/ui/friend/playerRows.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

namespace {

constexpr int MEDALS = 3;

} // namespace

std::string headPicture(int headImage) {
    // Numbers outside 1 to 9, such as 0 or 12, give "icon/headimg/1.png".
    const int head = headImage >= 1 && headImage <= HEADS ? headImage : 1;
    return "icon/headimg/" + std::to_string(head) + ".png";
}

std::string medalPicture(int rank) {
    return "ui/infiniteMode/infinite_rankIconm" + std::to_string(rank) + ".png";
}

void showInRow(Node& row, int rank, const RankEntry& entry) {
    // Ranks 1 to 3 get a medal and rank 4 the first number. Both parts are set each time, so a row
    // can be filled again with another rank.
    const bool hasMedal = rank <= MEDALS;
    auto& medal = part<Sprite>(row, "rankIcon");
    auto& number = part<Label>(row, "rannnum");
    medal.setVisible(hasMedal);
    number.setVisible(!hasMedal);
    if (hasMedal)
        medal.setPicture(medalPicture(rank));
    else
        number.setText(std::to_string(rank));
    showPlayer(row, entry.headImage, entry.nickname);
    part<Label>(row, "score").setText(std::to_string(entry.score));
}
