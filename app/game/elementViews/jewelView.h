// A jewel: a creature of its colour. It shows which bomb its group would leave, and glows while it gathers
// into one.
#pragma once

#include "app/game/define/elementType.h"
#include "app/game/elementViews/entityView.h"

#include <optional>
#include <string_view>

class Skeleton;
class Sprite;

// The creature inside a jewel or a bomb.
std::string_view getJewelSkeleton(ElementColor color);

class JewelView final : public EntityView {
public:
    JewelView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;
    // A jewel that changes its colour shows it, even when it draws the same one again.
    void update(const EntityPtr& newEntity) override;

    // The bomb that the jewel's group would leave, or none.
    void updateBombTips(std::optional<ElementType> bombType);
    // The glow of the bomb that it gathers into.
    void addShadow(ElementColor bombColor, ElementType bombType);

    bool isSingleGhostClear = false; // a ghost bomb's lightning has reached it

private:
    bool changesColor() const;
    void makeJewel();
    void makeCap();
    void playRest();

    Skeleton* jewel = nullptr;
    Sprite* diamond = nullptr; // the cap of a jewel that changes its colour
    Node* sparkle = nullptr;   // while it changes
    std::optional<ElementType> bombTipsType;
};
