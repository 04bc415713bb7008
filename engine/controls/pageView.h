// Pages side by side. One of them fills the view. A drag turns to the next page, or springs back to the same
// one.
//
// At first, all pages are empty nodes. They are only shown while they can be seen. `appearing` is emitted
// when a page comes into view, early enough to fill it.
#pragma once

#include "engine/controls/scrollView.h"

class PageView : public ScrollView {
public:
    PageView(Size size, int pages);

    // Pages count from 0.
    Node& page(int index) const;
    int pages() const { return pageCount; }
    int currentPage() const { return current; } // while the view is turning, the page to which it turns
    void showPage(int index);                   // without an animation
    void turnTo(int index);                     // from far away, only the last page before it passes by

    Signal<int> appearing;
    Signal<int> turned; // emitted as soon as it is known which page comes next, whoever turns the view

protected:
    bool settle(bool wasDragged, double speed) override;

private:
    void showPagesInView();
    void setCurrent(int index);

    const int pageCount;
    int current = 0;
    Connection following;
};
