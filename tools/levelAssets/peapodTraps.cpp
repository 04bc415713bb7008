#include "tools/levelAssets/peapodTraps.h"

#include "app/game/elementModels/baseElement.h"
#include "app/game/elementModels/elementTraits.h"
#include "app/game/model/headlessPlayer.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"
#include "app/game/model/search.h"

#include <algorithm>

namespace {

// Snow, closed doors and the like hold up what lies above them. Then other pieces slide in from the side.
bool isObstacle(ElementType type) {
    return traitsOf(type).dropBarrier;
}

class PeapodWays {
public:
    explicit PeapodWays(const std::shared_ptr<const LevelDesign>& design)
        : controler({design}, environment, view),
          model(controler.getModel()) {
        for (const ElementGrid& cell : model.grids.all()) {
            if (cell.isBlocked(Direction::DOWN))
                obstacles.set(indexOf(cell));
            for (const ElementPtr& element : cell.getElements())
                if (isObstacle(element->getType()))
                    obstacles.set(indexOf(cell));
            for (const ElementSpec& element : design->cell(cell.getGrid()).elements)
                add(element, cell.getGrid());
        }
        for (const SupplyPoint& point : design->supply) {
            for (const ElementSpec& element : point.forced)
                addSupplied(element, point.pos);
            for (const SupplyOption& option : point.options)
                addSupplied(option.element, point.pos);
        }
        for (const auto& belt : model.conveyors) {
            GridMarks carried;
            for (const GridPos cell : belt->getGrids())
                carried.set(model.grids.indexOf(cell));
            if ((obstacles & carried).any())
                obstacles |= carried;
        }
    }

    std::vector<GridPos> findTraps() const {
        GridMarks reached;
        for (const GridPos start : starts)
            reached |= waysFrom(start, obstacles);
        // The ways when all obstacles have gone. A trap is a cell to which each way leads back.
        std::vector<GridMarks> ways;
        for (const ElementGrid& cell : model.grids.all())
            ways.push_back(waysFrom(cell.getGrid(), {}));
        std::vector<GridPos> traps;
        for (const ElementGrid& cell : model.grids.all())
            if (reached[indexOf(cell)] &&
                std::ranges::all_of(model.grids.all(), [&](const ElementGrid& next) {
                    return !ways[indexOf(cell)][indexOf(next)] ||
                           (!next.isCollectionPoint() && ways[indexOf(next)][indexOf(cell)]);
                }))
                traps.push_back(cell.getGrid());
        return traps;
    }

private:
    struct Step {
        GridPos from, to;
    };

    int indexOf(const ElementGrid& cell) const { return model.grids.indexOf(cell.getGrid()); }

    // What a hedgehog drops or a boss throws can come to lie anywhere, and poison spreads.
    void add(const ElementSpec& element, GridPos pos) {
        if (element.type == ElementType::PEAPOD)
            starts.push_back(pos);
        if (element.type == ElementType::POISON)
            obstacles.set();
        for (const auto& later : {element.drop, element.cast}) {
            if (later && later->type == ElementType::PEAPOD)
                starts = model.getNotNullGrids();
            if (later && isObstacle(later->type))
                obstacles.set();
        }
    }

    void addSupplied(const ElementSpec& element, GridPos pos) {
        add(element, pos);
        if (isObstacle(element.type))
            obstacles.set();
    }

    // Whether new pieces always come to this cell from straight above, so that none slide in from the side.
    // Now and then one still does, while several gaps of a column are filled at once. That happens too rarely
    // to refuse a board for it.
    bool isFed(const ElementGrid* cell, const GridMarks& held) const {
        GridMarks seen; // gates may form a ring
        while (!cell->isSuppliable()) {
            seen.set(indexOf(*cell));
            cell = cell->getUpConnectedElementGrid();
            if (!cell || cell->isAirGrid() || held[indexOf(*cell)] || seen[indexOf(*cell)])
                return false;
        }
        return true;
    }

    // All cells to which a peapod may come from this one, which is the first of them.
    GridMarks waysFrom(GridPos start, const GridMarks& held) const {
        const auto isNoHole = [this](GridPos pos) { return !model.isAirGrid(pos); };
        const auto goOn = [&](const Step& step, const auto& visit) {
            const ElementGrid& cell = model.grids.at(step.to);
            if (cell.isCollectionPoint())
                return;
            for (const ElementGrid* below : cell.getThreeBelowElementGrids())
                if (below == cell.getDownConnectedElementGrid() || !isFed(below, held))
                    visit({step.to, below->getGrid()});
            for (const auto& belt : model.conveyors) {
                const std::vector<GridPos> cells = belt->getGrids();
                const auto place = std::ranges::find(cells, step.to);
                if (place != cells.end())
                    visit({step.to, std::next(place) == cells.end() ? cells.front() : *std::next(place)});
            }
        };
        return GridSearch<Step>(model.grids, {start, start}, isNoHole, goOn).getVisited();
    }

    RepeatableEnvironment environment;
    HeadlessPlayer view;
    LevelControler controler;
    const LevelModel& model;
    std::vector<GridPos> starts; // where peapods can appear
    GridMarks obstacles;         // where there can be one
};

} // namespace

std::vector<GridPos> findPeapodTraps(const std::shared_ptr<const LevelDesign>& design) {
    return PeapodWays(design).findTraps();
}
