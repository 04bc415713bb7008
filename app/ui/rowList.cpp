/*
 * Lays out rows by arithmetic alone and creates their nodes when they come into sight. fill and
 * grow lead to place, which computes the tops and sets the inner size; showNear then creates,
 * shows or hides cells, as it also does on each scrolling.
 */
#include "app/ui/rowList.h"

#include "engine/controls/scrollView.h"

#include <algorithm>

RowList::RowList(ScrollView& usedView)
    : view(usedView),
      following(usedView.scrolled.connect([this] { showNear(); })) {
    view.setClipping(true);
}

void RowList::fill(size_t count, const RowForm& newForm, MakeCell newMaker) {
    form = newForm;
    maker = std::move(newMaker);
    view.content().removeChildren();
    cells.assign(count, nullptr);
    growth.assign(count, 0);
    place();
}

void RowList::grow(size_t index, double height) {
    // Replaces an earlier growth and doesn't add to it; 0 brings back the normal height.
    growth[index] = height;
    place();
}

void RowList::forEach(const std::function<void(size_t index, Node& cell)>& work) const {
    for (size_t index = 0; index < cells.size(); ++index)
        if (cells[index])
            work(index, *cells[index]);
}

// Three rows of height 104 with space 9 get the tops 0, 113 and 226 and a height of 330. If the
// first grows by 50, the second starts at 163.
void RowList::place() {
    tops.clear();
    double top = 0, height = 0;
    for (size_t index = 0; index < cells.size(); ++index) {
        if (index > 0 && index % static_cast<size_t>(form.columns) == 0)
            top = height + form.space;
        tops.push_back(top);
        height = top + form.cell.height + growth[index];
    }
    // The tops must be complete by now, since showNear reads them. An inner size no smaller than
    // the view keeps a short list at the top.
    view.setInnerSize({view.size().width, std::max(height, view.size().height)}); // also calls showNear
    // Positions count from the bottom, so existing cells must move when the inner height changes.
    forEach([this](size_t index, Node&) { put(index); });
}

void RowList::put(size_t index) {
    const double left = (view.size().width - form.cell.width * form.columns) / 2;
    const auto column = static_cast<double>(index % static_cast<size_t>(form.columns));
    cells[index]->setPosition({left + column * form.cell.width, view.innerSize().height - tops[index]});
}

void RowList::showNear() {
    const double listTop = view.innerPosition().y + view.innerSize().height; // in the space of the view
    for (size_t index = 0; index < cells.size(); ++index) {
        const double top = listTop - tops[index], bottom = top - form.cell.height - growth[index];
        const bool isSeen = top > 0 && bottom < view.size().height;
        if (isSeen && !cells[index]) {
            cells[index] = maker(index);
            // put sets the position of the upper left corner.
            cells[index]->setAnchor({0, 1});
            put(index);
            view.content().add(cells[index]);
        }
        if (cells[index])
            cells[index]->setVisible(isSeen);
    }
}
