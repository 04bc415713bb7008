#include "engine/controls/listView.h"

ListView::ListView(Size size, Axis axis, double itemMargin) : ScrollView(size, axis), margin(itemMargin) {}

NodePtr ListView::copy() const {
    return std::shared_ptr<Node>(new ListView(*this));
}

void ListView::arrange() {
    setInnerSize(lineUp(items(), axis(), margin, size()));
    lineUp(items(), axis(), margin, innerSize()); // from the top of all that scrolls
}

void ListView::onEnter() {
    arrange();
    ScrollView::onEnter();
}
