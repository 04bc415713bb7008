// Two posts with a free cell between them. Each post shows the colour that opens the door.
#pragma once

#include "app/game/elementViews/entityView.h"

#include <array>

class Sprite;

class DoorView final : public EntityView {
public:
    DoorView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;
    void update(const EntityPtr& newEntity) override;
    void updateColor(ElementColor newColor);

private:
    std::array<Sprite*, 2> signs{};
    Node* glow;
};
