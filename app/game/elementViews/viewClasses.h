// The view class for each type of entity, and its drawing order among its neighbours.
#pragma once

#include "app/game/define/elementType.h"
#include "app/game/define/entityPtr.h"

#include <memory>
#include <optional>

class EntityView;
class LevelView;

struct ViewClass {
    ElementType type;
    std::optional<int> order; // empty when the view sets its order itself
    std::shared_ptr<EntityView> (*make)(LevelView&, const EntityPtr&);
};

// Null for a type that isn't drawn, such as a hole.
const ViewClass* viewClassOf(ElementType type);
