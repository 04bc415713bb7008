// A jewel, which is a creature of its colour. It shows which bomb its group would leave, and glows when the
// group turns into that bomb.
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
    // A jewel that changes its colour plays the change even if the new colour is the old one.
    void update(const EntityPtr& newEntity) override;

    // Shows the bomb that the jewel's group would leave; empty for none.
    void updateBombTips(std::optional<ElementType> bombType);
    // Adds the glow of the bomb into which the group turns.
    void addShadow(ElementColor bombColor, ElementType bombType);

    bool isSingleGhostClear = false; // held by a ghost bomb's lightning

private:
    bool changesColor() const;
    void makeJewel();
    void makeCap();
    void playRest();

    Skeleton* jewel = nullptr;
    Sprite* diamond = nullptr; // the cap of a jewel that changes its colour
    Node* sparkle = nullptr;   // only while the colour changes
    std::optional<ElementType> bombTipsType;
};
