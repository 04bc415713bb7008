/*
 * Draws players as rows and keeps a tick for each. PlayerChoice holds players and isChosen side by
 * side under the same index; clicks, chooseAll and update change isChosen, and showRow brings it
 * to the screen. What else a row shows comes from the caller's ShowRow function.
 */
#include "app/ui/friend/playerRows.h"

#include "app/screens/playerName.h"
#include "app/screens/utils.h"
#include "app/sound/sound.h"
#include "app/ui/ranking.h"
#include "engine/controls/panel.h"
#include "engine/controls/tickBox.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

#include <algorithm>
#include <map>

void showPlayer(Node& row, int headImage, const std::string& nickname) {
    part<Sprite>(row, "headimg").setPicture(headPicture(headImage));
    setFittingText(part<Label>(row, "name"), shownName(nickname));
}

PlayerChoice::PlayerChoice(ScrollView& view, const Node& usedTemplate, RowForm usedForm, ShowRow usedShow)
    : rowTemplate(usedTemplate),
      form(usedForm),
      show(std::move(usedShow)),
      rows(view) {}

// Both vectors get their new length before the rows are made, since makeRow reads them at its
// index.
void PlayerChoice::fill(std::vector<FriendRecord> newPlayers, bool areChosen) {
    players = std::move(newPlayers);
    isChosen.assign(players.size(), areChosen);
    rows.fill(players.size(), form, [this](size_t index) { return makeRow(index); });
    showWhetherAll();
}

// Ticks follow the account id, not the index. If A is ticked and B isn't, a new list of C and A
// leaves A ticked and gives C the value of areChosen; B's tick is dropped. An unchanged list is
// merely drawn again.
void PlayerChoice::update(std::vector<FriendRecord> newPlayers, bool areChosen) {
    if (newPlayers == players)
        return refresh();
    std::map<int64_t, char> ticks;
    for (size_t index = 0; index < players.size(); ++index)
        ticks[players[index].accountId] = isChosen[index];
    fill(std::move(newPlayers), areChosen);
    for (size_t index = 0; index < players.size(); ++index)
        if (const auto tick = ticks.find(players[index].accountId); tick != ticks.end())
            isChosen[index] = tick->second;
    // The rows were made with the default ticks, so they are drawn again with the restored ones.
    refresh();
    showWhetherAll();
}

void PlayerChoice::chooseAll(bool areChosen) {
    std::ranges::fill(isChosen, areChosen);
    refresh();
}

std::vector<int64_t> PlayerChoice::chosen() const {
    std::vector<int64_t> accountIds;
    for (size_t index = 0; index < players.size(); ++index)
        if (isChosen[index])
            accountIds.push_back(players[index].accountId);
    return accountIds;
}

void PlayerChoice::refresh() {
    rows.forEach([this](size_t index, Node& row) { showRow(index, row); });
}

NodePtr PlayerChoice::makeRow(size_t index) {
    const NodePtr row = rowTemplate.copy();
    row->setVisible(true);
    showPlayer(*row, players[index].headImage, players[index].nickname);
    // The handler may keep the index because fill replaces the rows whenever it replaces the
    // players.
    part<Panel>(*row, "clickArea").setClickHandler([this, index, &place = *row] {
        sound().playButtonEffect();
        isChosen[index] = !isChosen[index];
        showRow(index, place);
        showWhetherAll();
    });
    showRow(index, *row);
    return row;
}

void PlayerChoice::showRow(size_t index, Node& row) const {
    part<TickBox>(row, "checkBox").setTicked(isChosen[index]);
    part(row, "down").setVisible(isChosen[index]);
    show(row, players[index]);
}

// An empty list doesn't count as all ticked. Without a box from setAllBox there is nothing to
// show.
void PlayerChoice::showWhetherAll() const {
    if (allBox)
        allBox->setTicked(!isChosen.empty() && std::ranges::count(isChosen, false) == 0);
}
