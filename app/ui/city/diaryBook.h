// A book whose pages turn one by one: the player may start the next one while others are still in the air.
#pragma once

#include "engine/graphics/pageCurl.h"

#include <functional>
#include <vector>

class DiaryBook final : public Node {
public:
    // Puts on a page what belongs there, when it is first seen. Pages count from 0.
    using Fill = std::function<void(int page, Node& paper)>;

    DiaryBook(int pageCount, Size pageSize, Fill usedFill);

    int currentPage() const { return current; }
    bool isTurning() const { return inAir > 0; }
    // Whatever it shows; made if need be.
    Node& page(int index);

    void turn(int direction); // 1 or -1; nothing where it can't
    void jumpTo(int index);
    std::function<void()> arrived; // a page has come to rest, or a jump has ended

private:
    void showNeeded();

    const Size size;
    const Fill fill;
    std::vector<PageCurl*> pages; // nothing where none was made yet
    int current = 0;
    int inAir = 0;
    int inAirDirection = 0;
    bool isResting = true; // the next turn may start
};
