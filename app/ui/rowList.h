// What a scroll view shows when there is a lot of it, such as two hundred friends. A row is made when the
// player first comes near it, and is hidden while it is out of sight, so that the window opens at once and
// follows the finger however long the list is.
//
//     RowList rows{life, child<ScrollView>("scrollView")}; // once the layout is there
//     rows.fill(friends.size(), {.cell = {560, 104}, .space = 9}, [&](size_t index) { return makeRow(index);
//     });
#pragma once

#include "engine/core/timers.h"
#include "engine/stage/node.h"

#include <functional>
#include <vector>

class Life;
class ScrollView;

struct RowForm {
    Size cell;
    double space = 0; // between two rows
    int columns = 1;
};

class RowList {
public:
    using MakeCell = std::function<NodePtr(size_t index)>;

    RowList(Life& life, ScrollView& usedView);

    // Takes the place of what was there. Where the player has scrolled to stays, as far as it can.
    void fill(size_t count, const RowForm& newForm, MakeCell newMaker);
    // So much higher than the others is this one. Only in a single column.
    void grow(size_t index, double height);
    // Those that have been made by now.
    void forEach(const std::function<void(size_t index, Node& cell)>& work) const;

private:
    void place();
    void put(size_t index);
    void showNear();

    ScrollView& view;
    RowForm form;
    MakeCell maker;
    std::vector<NodePtr> cells; // nothing where none is made yet
    std::vector<double> growth;
    std::vector<double> tops; // of the cells, downwards from that of the list
    Timer following;
};
