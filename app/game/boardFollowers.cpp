/*
 * Moves jewels and bombs towards a target that may itself be moving, and hides them on arrival.
 * `follow` picks the elements and starts a timer; each tick finds the cell being passed, then lets
 * every follower wait, start or fly on. Followers are kept by id and looked up again each time, so
 * a view that vanishes meanwhile is simply dropped.
 */
#include "app/game/boardFollowers.h"

#include "app/game/elementModels/baseElement.h"
#include "app/game/elementViews/entityView.h"
#include "app/game/levelView.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr double ARRIVED = 8; // points
} // namespace

void BoardFollowers::follow(const GetElements& getElements, Pull drawnBy) {
    pull = std::move(drawnBy);
    followers.clear();
    for (int row = 1; row <= levelView.getMaxRow(); ++row) {
        for (int column = 1; column <= levelView.getMaxColumn(); ++column) {
            const ElementList elements = getElements({row, column});
            const auto found = std::ranges::find_if(elements, &BaseElement::isJewelOrBomb);
            if (found != elements.end())
                followers.push_back({(*found)->getId(), {row, column}});
        }
    }
    ticking.stop();
    if (!followers.empty())
        ticking = levelView.every(0, [this](double seconds) { advance(seconds); });
}

void BoardFollowers::advance(double seconds) {
    const Vec2 target = pull.target();
    const Vec2 cells = (target - levelView.getGridCenter({1, 1})) * (1 / LevelView::GRID_SIZE);
    // Rows count downwards while y grows upwards, hence the minus. A target 2.3 cells right of the
    // centre of {1, 1} and 1.5 below it gives row 2, column 3.
    const GridPos passing{static_cast<int>(std::ceil(-cells.y)), static_cast<int>(std::ceil(cells.x))};
    std::erase_if(followers,
                  [&](Follower& follower) { return !advance(follower, target, passing, seconds); });
    if (followers.empty()) {
        ticking.stop();
        pull = {};
    }
}

// Moves one follower. Returns false when it has disappeared.
bool BoardFollowers::advance(Follower& follower, Vec2 target, GridPos passing, double seconds) {
    EntityView* const view = levelView.getEntityViewById(follower.id);
    if (!view)
        return false;
    const Vec2 way = target - levelView.pointFromWorld(view->worldPosition());
    const double distance = way.length();
    if (distance < ARRIVED || follower.secondsLeft == 0) {
        view->setVisible(false);
        return false;
    }
    if (follower.secondsLeft < 0) {
        if (!pull.isReached(follower.grid, passing))
            return true;
        // The flight time is fixed at the start, even if the target moves on: 600 points at a
        // speed of 300 shrink away in 2 seconds.
        follower.secondsLeft = distance / pull.speed;
        view->changeParent(levelView, BoardOrder::FLIGHT);
        view->run(scaleTo(follower.secondsLeft, 0));
    }
    // The cap of 1 stops a long frame from carrying the view past the target.
    view->setPosition(view->position() + way * std::min(pull.speed * seconds / distance, 1.0));
    // Must not fall below 0, since a negative value means that the follower still waits.
    follower.secondsLeft = std::max(follower.secondsLeft - seconds, 0.0);
    return true;
}
