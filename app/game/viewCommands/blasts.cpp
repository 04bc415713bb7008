/*
 * Plays blasts on the board, and spreads hits and shakes over time so that they seem to run
 * outwards. The waits grow with the squared distance from the centre. The functions that hit
 * entities report back through `done`, while the blasts and shakes are started and left to
 * themselves. An entity without a view still gets its targets cleared, so the callback is passed
 * on in that case too.
 */
#include "app/game/viewCommands/blasts.h"

#include "app/game/animationUtils.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/elementViews/clearTargets.h"
#include "app/game/elementViews/entityView.h"
#include "app/game/levelView.h"

#include <array>

namespace {

// Measured in cells.
double squaredDistance(Vec2 a, Vec2 b) {
    const Vec2 way = a - b;
    // Dividing by the squared cell size makes the result independent of pixels: 2 cells across and
    // 1 down give 5.
    return (way.x * way.x + way.y * way.y) / (LevelView::GRID_SIZE * LevelView::GRID_SIZE);
}

// The name of the colour in the blasts' animations.
std::string_view blastOf(ElementColor color) {
    constexpr std::array<std::string_view, 7> names{"pink",   "orange", "green", "blue",
                                                    "yellow", "purple", "pink"};
    // The colour's value is the index, so the table has to keep the order of the enum. A negative
    // value would wrap to a huge index and end up as pink as well.
    const auto index = static_cast<size_t>(color);
    return index < names.size() ? names[index] : "pink";
}

Node& playBlast(LevelView& levelView, std::string_view asset, GridPos grid, ElementColor color,
                double scale) {
    Node* const blast =
        playSkeleton(levelView, asset, blastOf(color), levelView.getGridCenter(grid), BoardOrder::EFFECT);
    blast->setScale(scale);
    return *blast;
}

constexpr auto LINE_BLAST = "skeletons/baozha/baozha";
constexpr auto SURROUND_BLAST = "skeletons/fanweibaozha/fanweibaozha_allcolor";
constexpr double LINE_SCALE = 1.3;
constexpr double LARGE_SCALE = 4.6;

} // namespace

Vec2 sidesFrom(GridPos from, GridPos to) {
    const auto side = [](int way) { return static_cast<double>((way > 0) - (way < 0)); };
    // Rows count downwards but y points up, so the row difference is reversed. From row 2 to row 4
    // in the same column gives {0, -1}.
    return {side(to.column - from.column), side(from.row - to.row)};
}

void clearEntity(LevelView& levelView, const EntityPtr& entity, std::function<void()> done) {
    if (EntityView* view = levelView.getEntityViewById(entity->getId())) {
        view->clear(std::move(done));
    } else {
        levelView.onClearElement(entity);
        clearTargets(levelView, getClearInfos(*entity), std::move(done));
    }
}

void clearInRipple(LevelView& levelView, GridPos centre, const ElementList& elements,
                   std::function<void()> done, double factor) {
    const auto count = createCounter(static_cast<int>(elements.size()), std::move(done));
    const Vec2 middle = levelView.getGridCenter(centre);
    for (const ElementPtr& element : elements) {
        if (element->isBomb()) {
            // The counter expects one call per element. A skipped bomb has to count too, or `done`
            // would never be called.
            count();
            continue;
        }
        // With the default factor, an element two cells away waits 4 * 0.005 = 0.02 seconds.
        const double wait = squaredDistance(levelView.getGridCenter(element->getGrid()), middle) * factor;
        levelView.scheduleOnce(wait, [&levelView, element, count] {
            // The view is looked up only after the wait, since it may have gone by then. The
            // captured pointer keeps the element itself alive.
            if (EntityView* view = levelView.getEntityViewById(element->getId()))
                view->clear(count);
            else
                clearTargets(levelView, getClearInfos(*element), count);
        });
    }
}

void playClearColumnAnimation(LevelView& levelView, GridPos grid, ElementColor color) {
    playBlast(levelView, LINE_BLAST, grid, color, LINE_SCALE);
}

void playClearRowAnimation(LevelView& levelView, GridPos grid, ElementColor color) {
    playBlast(levelView, LINE_BLAST, grid, color, LINE_SCALE).setRotation(90);
}

void playClearSurroundAnimation(LevelView& levelView, GridPos grid, ElementColor color, SurroundBlast size) {
    playBlast(levelView, SURROUND_BLAST, grid, color, size == SurroundBlast::LARGE ? LARGE_SCALE : 1);
}

void playShakenAnimation(LevelView& levelView, const std::vector<ShakenInfo>& shakenInfos, double delay,
                         Vec2 blast) {
    constexpr double factor = 0.004;
    for (const ShakenInfo& info : shakenInfos) {
        // The distance is taken from where the view is now, not from its cell. One cell away adds
        // 0.004 seconds to the delay, and two cells add 0.016.
        for (const ElementPtr& element : info.elements)
            if (EntityView* view = levelView.getEntityViewById(element->getId()))
                view->shake(info.direction, delay + squaredDistance(view->position(), blast) * factor);
    }
}
