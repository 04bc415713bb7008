// A page of a book that can be turned. It is bound at its left edge. Its children are drawn on the page and
// bend with it, but don't move meanwhile.
//
//     page->run(turnPage(1, 1));
//
// // over to the left, in a second
//     page->setTurned(0);         // flat again
#pragma once

#include "engine/graphics/picture.h"
#include "engine/stage/node.h"

class PageCurl final : public Node {
public:
    // `back` is the colour of the paper's other side.
    explicit PageCurl(Size pageSize, Color back) : Node(pageSize), backColor(back) {}

    double turned() const { return progress; } // from 0 (flat) to 1 (out of sight)
    void setTurned(double newProgress);

protected:
    void list(DisplayList& displayList, const DrawState& inherited) const override;
    void draw(Canvas& canvas) const override;
    void drawAfterChildren(Canvas& canvas) const override;

private:
    bool isBent() const { return progress > 0; }

    const Color backColor;
    double progress = 0;
    // A picture of what is on the page, made when the page begins to turn.
    mutable std::shared_ptr<Texture> face;
};

// Only for a PageCurl.
Action turnPage(double seconds, double to);
