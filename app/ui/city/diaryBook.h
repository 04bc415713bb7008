// A book with pages that the player turns one by one. The next page can be turned while others are still
// moving.
#pragma once

#include "engine/graphics/pageCurl.h"

#include <functional>
#include <vector>

class DiaryBook final : public Node {
public:
    // Fills a page when it is shown for the first time. Pages count from 0.
    using Fill = std::function<void(int page, Node& paper)>;

    DiaryBook(int pageCount, Size pageSize, Fill usedFill);

    int currentPage() const { return current; }
    bool isTurning() const { return inAir > 0; }
    // Returns a page, even one that isn't shown. Creates it if necessary.
    Node& page(int index);

    // Removes all pages, so that they are filled anew. The caller then jumps to one. Not while a page is
    // turning.
    void clear(int pageCount);

    void turn(int direction); // 1 or -1; does nothing at the ends of the book
    void jumpTo(int index);
    std::function<void()> arrived; // called when a page has stopped moving, or after a jump

private:
    void showNeeded();

    const Size size;
    const Fill fill;
    std::vector<PageCurl*> pages; // null for pages that weren't created yet
    int current = 0;
    int inAir = 0;
    int inAirDirection = 0;
    bool isResting = true; // the next page can be turned
};
