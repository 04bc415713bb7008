#include "engine/controls/pageView.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double TURN = 0.35; // seconds
// For so many seconds, the finger counts as if it had moved on with its last speed.
constexpr double CARRY = 0.35;

} // namespace

PageView::PageView(Size size, int pages) : ScrollView(size, Axis::HORIZONTAL), pageCount(pages) {
    for (int index = 0; index < pages; ++index) {
        Node* const page = content().add(std::make_shared<Node>(size));
        page->setPosition({index * size.width, 0});
        page->setVisible(false);
    }
    following = scrolled.connect([this] { showPagesInView(); });
    setInnerSize({pages * size.width, size.height});
}

Node& PageView::page(int index) const {
    return *content().children().at(static_cast<size_t>(index));
}

void PageView::showPage(int index) {
    glideTo(index * size().width, 0);
    setCurrent(index);
}

void PageView::turnTo(int index) {
    if (std::abs(index - current) > 1)
        glideTo((index < current ? index + 1 : index - 1) * size().width, 0);
    glideTo(index * size().width, TURN);
    setCurrent(index);
}

void PageView::setCurrent(int index) {
    if (std::exchange(current, index) != index)
        turned(index);
}

bool PageView::settle(bool wasDragged, double speed) {
    if (!wasDragged) {
        turnTo(current); // the touch may have stopped the view while it was turning
        return true;
    }
    const double aim = std::round((scrolledWay() + speed * CARRY) / size().width);
    const int lowest = std::max(current - 1, 0), highest = std::min(current + 1, pageCount - 1);
    turnTo(std::clamp(static_cast<int>(aim), lowest, highest));
    return true;
}

void PageView::showPagesInView() {
    for (int index = 0; index < pageCount; ++index) {
        Node& shown = page(index);
        const bool isInView = std::abs(index * size().width - scrolledWay()) < size().width;
        if (isInView && !shown.isVisible())
            appearing(index);
        shown.setVisible(isInView);
    }
}
