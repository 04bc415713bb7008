// Fills a scroll view with many rows, such as two hundred friends. A row is created when the player first
// scrolls near it, and hidden while it is out of sight. So the window opens at once, and scrolls smoothly
// however long the list is.
//
//     RowList rows(child<ScrollView>("scrollView")); // once the layout is there
//     rows.fill(friends.size(), {.cell = {560, 104}, .space = 9}, [&](size_t index) { return makeRow(index);
//     });
#pragma once

#include "engine/stage/node.h"

#include <functional>
#include <vector>

class ScrollView;

struct RowForm {
    Size cell;
    double space = 0; // between two rows
    int columns = 1;
};

class RowList {
public:
    using MakeCell = std::function<NodePtr(size_t index)>;

    explicit RowList(ScrollView& usedView);

    // Replaces all rows. The list stays scrolled to the same place, as far as possible.
    void fill(size_t count, const RowForm& newForm, MakeCell newMaker);
    // Makes one row higher than the others by `height`. Only possible with a single column.
    void grow(size_t index, double height);
    // Visits only rows that have already been created.
    void forEach(const std::function<void(size_t index, Node& cell)>& work) const;

private:
    void place();
    void put(size_t index);
    void showNear();

    ScrollView& view;
    RowForm form;
    MakeCell maker;
    std::vector<NodePtr> cells; // null for rows that weren't created yet
    std::vector<double> growth;
    std::vector<double> tops; // distance of each row from the top of the list
    Connection following;
};
