// Pages side by side, of which one fills the view. A drag turns to the next page or springs back to the one
// that it came from.
//
// The pages are there from the start as empty nodes, and are shown only while they are in view. `appearing`
// tells when one comes in, which is early enough to fill it.
#pragma once

#include "engine/controls/scrollView.h"

class PageView : public ScrollView {
public:
    PageView(Size size, int pages);

    // All count from 0.
    Node& page(int index) const;
    int pages() const { return pageCount; }
    int currentPage() const { return current; } // or the one to which the view is turning
    void showPage(int index);                   // at once
    void turnTo(int index);

    Signal<int> appearing;
    Signal<int> turned; // as soon as it is known which page comes, whoever turns the view

protected:
    bool settle(bool wasDragged, double speed) override;
    void onScrolled() override;

private:
    void setCurrent(int index);

    const int pageCount;
    int current = 0;
};
