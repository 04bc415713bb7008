/*
 * Keeps a stack of paper pages and moves between them by turning or jumping. page() creates a page
 * on first use, and turn() and jumpTo() rely on it for the pages they need. `current` changes as
 * soon as a turn starts, while `inAir` counts the turns whose animation hasn't ended.
 */
#include "app/ui/city/diaryBook.h"

namespace {

constexpr Color BACK{244, 226, 190};
constexpr double TURN = 1, PAUSE = 0.2; // seconds

} // namespace

DiaryBook::DiaryBook(int pageCount, Size pageSize, Fill usedFill)
    : Node(pageSize),
      size(pageSize),
      fill(std::move(usedFill)),
      pages(static_cast<size_t>(pageCount)) {}

Node& DiaryBook::page(int index) {
    PageCurl*& found = pages[static_cast<size_t>(index)];
    if (!found) {
        // Earlier pages lie higher: of 10 pages, page 0 gets the order 10 and page 9 gets 1.
        found = add(std::make_shared<PageCurl>(size, BACK), static_cast<int>(pages.size()) - index);
        found->setAnchor({0, 0});
        // A page before the current one has been passed already, so it starts out turned over.
        found->setTurned(index < current ? 1 : 0);
        fill(index, *found);
    }
    return *found;
}

void DiaryBook::clear(int pageCount) {
    // The children own the pages and `pages` only points to them, so the pointers are reset along
    // with the children. `current` keeps its old value until the caller jumps.
    removeChildren();
    pages.assign(static_cast<size_t>(pageCount), nullptr);
}

void DiaryBook::turn(int direction) {
    const int next = current + direction;
    // Turns may overlap only in one direction; a turn the other way waits until nothing is in the
    // air.
    if (!isResting || next < 0 || next >= std::ssize(pages) || (inAir > 0 && inAirDirection != direction))
        return;
    // Going forward, the page being left moves away; going back, the page before it returns.
    Node& moving = page(direction > 0 ? current : next);
    page(next);
    current = next;
    ++inAir;
    inAirDirection = direction;
    isResting = false;
    // PAUSE is shorter than TURN, so another page can start while this one still moves.
    later(PAUSE, [this] { isResting = true; });
    showNeeded();
    moving.run(sequence(easeSineInOut(turnPage(TURN, direction > 0 ? 1 : 0)), call([this] {
                            --inAir;
                            showNeeded();
                            arrived();
                        })));
}

void DiaryBook::jumpTo(int index) {
    if (isTurning())
        return;
    current = index;
    page(current);
    for (int other = 0; other < std::ssize(pages); ++other)
        if (PageCurl* const made = pages[static_cast<size_t>(other)])
            made->setTurned(other < current ? 1 : 0);
    showNeeded();
    if (arrived)
        arrived();
}

// Only the page on top and turning pages can be seen, so all others are hidden.
void DiaryBook::showNeeded() {
    for (int index = 0; index < std::ssize(pages); ++index)
        if (PageCurl* const made = pages[static_cast<size_t>(index)]) {
            const bool isMoving = made->runningActions() > 0;
            made->setVisible((index == current || isMoving || (inAir > 0 && index == current + 1)) &&
                             made->turned() < 1);
        }
}
