// Rows of players, for the windows of friends and mail.
#pragma once

#include "app/models/friends/friendHelper.h"
#include "app/ui/rowList.h"

#include <string>

class TickBox;

// Fills the parts "headimg" and "name" of a row.
void showPlayer(Node& row, int headImage, const std::string& nickname);

// A list in which the player can tick other players. Each row is a copy of the list's template. A tap on its
// part "clickArea" changes the tick, which the parts "checkBox" and "down" show.
class PlayerChoice {
public:
    // Fills in what only this window shows. Called for new rows, and for all rows after `refresh`.
    using ShowRow = std::function<void(Node& row, const FriendRecord& player)>;

    PlayerChoice(ScrollView& view, const Node& usedTemplate, RowForm usedForm, ShowRow usedShow);

    // From now on, this box shows whether all players are chosen.
    void setAllBox(TickBox& box) { allBox = &box; }
    void fill(std::vector<FriendRecord> newPlayers, bool areChosen);
    // Shows what has changed. Whoever was in the list before keeps his tick.
    void update(std::vector<FriendRecord> newPlayers, bool areChosen);
    void chooseAll(bool areChosen);
    std::vector<int64_t> chosen() const; // account ids, in the order of the rows
    void refresh();
    bool isEmpty() const { return players.empty(); }

private:
    NodePtr makeRow(size_t index);
    void showRow(size_t index, Node& row) const;
    void showWhetherAll() const;

    const Node& rowTemplate;
    const RowForm form;
    const ShowRow show;
    std::vector<FriendRecord> players;
    std::vector<char> isChosen;
    TickBox* allBox = nullptr;
    RowList rows;
};
