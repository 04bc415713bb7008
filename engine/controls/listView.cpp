#include "engine/controls/listView.h"

ListView::ListView(Size size, Axis axis, double itemMargin) : ScrollView(size, axis), margin(itemMargin) {}

NodePtr ListView::copy() const {
    return std::shared_ptr<Node>(new ListView(*this));
}

void ListView::arrange() {
    setInnerSize(lineUp(items(), axis(), margin, size()));
    lineUp(items(), axis(), margin, innerSize()); // again from the top, now that the height is known
}

void ListView::onEnter() {
    arrange();
    ScrollView::onEnter();
}
