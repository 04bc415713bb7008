// Looks at a drawn board in each frame, also between the taps, and says what no player should see.
#pragma once

#include "app/game/elementModels/baseElement.h"
#include "app/game/elementViews/entityView.h"
#include "app/game/levelView.h"
#include "app/game/model/levelModel.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

class FrameWatch {
public:
    using Complain = std::function<void(const std::string& fault, const BaseEntity& entity)>;

    explicit FrameWatch(Complain complainAbout) : complain(std::move(complainAbout)) {}

    void look(LevelView& board, const LevelModel& model) {
        std::map<std::pair<int, int>, std::vector<const EntityView*>> places;
        for (const auto& [id, view] : board.getEntityViews()) {
            // What has left the layer of the pieces follows a cart, or is held by lightning; keys fly.
            const EntityPtr& entity = view->getEntity();
            if (view->isLeaving() || view->parent() != &board.getElementClippingLayer() ||
                entity->getType() == ElementType::KEY) {
                lastPlaces.erase(id);
                continue;
            }
            const ElementGrid* const grid = model.grids.find(entity->getGrid());
            if (!grid || !grid->getElementById(id))
                continue; // the rules have already removed it
            watchLight(*view, *grid);
            if (!isSeen(*view)) {
                lastPlaces.erase(id);
                continue;
            }
            watchWay(board, model, *view);
            places[placeOf(*view)].push_back(view.get());
        }
        for (auto& [place, views] : places)
            expectInOrder(views);
    }

private:
    static bool isSeen(const EntityView& view) {
        return view.isVisible() && view.opacity() > 0 && std::min(view.scaleX(), view.scaleY()) > 0.05;
    }

    // Views with the same place cover each other.
    static std::pair<int, int> placeOf(const EntityView& view) {
        const Vec2 place = view.worldPosition() * (2 / LevelView::GRID_SIZE);
        return {static_cast<int>(std::lround(place.x)), static_cast<int>(std::lround(place.y))};
    }

    // What lies above at rest, such as a slime on a jewel, must be seen there at any moment.
    void expectInOrder(std::vector<const EntityView*>& views) {
        std::ranges::sort(views, {}, &EntityView::getOriginLocalZOrder);
        for (size_t i = 1; i < views.size(); ++i) {
            const EntityView &below = *views[i - 1], &above = *views[i];
            if (below.getOriginLocalZOrder() < above.getOriginLocalZOrder() &&
                below.parent() == above.parent() && below.order() > above.order())
                complain("covered by " + std::string(keyOf(below.getEntity()->getType())),
                         *above.getEntity());
        }
    }

    // What the rules still know doesn't disappear for a moment, unless it is behind a rock door, or its own
    // animation is shown in its place.
    void watchLight(const EntityView& view, const ElementGrid& grid) {
        const BaseEntity& entity = *view.getEntity();
        if (entity.getType() == ElementType::WATER_GUN || grid.getElementByType(ElementType::ROCK_DOOR))
            return;
        bool& wasSeen = seen[entity.getId()];
        if (wasSeen && !isSeen(view))
            complain("vanished for a moment", entity);
        wasSeen = isSeen(view);
    }

    // Nothing is suddenly somewhere else, unless it has fallen through a gate.
    void watchWay(const LevelView& board, const LevelModel& model, const EntityView& view) {
        const Vec2 place = view.position();
        const auto [last, isNew] = lastPlaces.emplace(view.getEntity()->getId(), place);
        if ((place - std::exchange(last->second, place)).length() < LevelView::GRID_SIZE)
            return;
        // It comes out above the gate's end, or beside that when it walks at the same time.
        const auto isHere = [&](const ElementGrid& end) {
            const ElementGrid* const source = end.getUpConnectedElementGrid();
            const Vec2 exit = board.getGridCenter(neighbour(end.getGrid(), Direction::UP));
            return source && source->isTeleporter() && (exit - place).length() < 1.5 * LevelView::GRID_SIZE;
        };
        if (std::ranges::none_of(model.grids.all(), isHere))
            complain("jumped", *view.getEntity());
    }

    Complain complain;
    std::map<int, bool> seen;       // by the entity's id
    std::map<int, Vec2> lastPlaces; // of what could be seen in the last frame
};
