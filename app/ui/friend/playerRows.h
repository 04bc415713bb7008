// Players in rows, as the windows of friends and mail show them.
#pragma once

#include "app/models/friends/friendHelper.h"
#include "app/ui/rowList.h"

#include <string>

// The parts "headimg" and "name" of a row.
void showPlayer(Node& row, int headImage, const std::string& nickname);

// A list from which the player chooses some. A row is a copy of the list's template, with a part "clickArea"
// that turns the choice around, and "checkBox" and "down", which show it.
class PlayerChoice {
public:
    // Fills in what is special to the window; also each time after `refresh`.
    using ShowRow = std::function<void(Node& row, const FriendRecord& player)>;

    PlayerChoice(Life& life, ScrollView& view, const Node& usedTemplate, RowForm usedForm, ShowRow usedShow);

    void fill(std::vector<FriendRecord> newPlayers, bool areChosen);
    void chooseAll(bool areChosen);
    std::vector<int64_t> chosen() const; // their account ids, in the order of the rows
    void refresh();
    bool isEmpty() const { return players.empty(); }

private:
    NodePtr makeRow(size_t index);
    void showRow(size_t index, Node& row) const;

    const Node& rowTemplate;
    const RowForm form;
    const ShowRow show;
    std::vector<FriendRecord> players;
    std::vector<char> isChosen;
    RowList rows;
};
