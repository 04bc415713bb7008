// A stone slab that slides away for three rounds and back for three. Lamps count the rounds.
#pragma once

#include "app/game/elementViews/entityView.h"

#include <string_view>

class Sprite;

class RockDoorView final : public EntityView {
public:
    RockDoorView(LevelView& board, const EntityPtr& shown);

    void update(const EntityPtr& newEntity) override;
    // A round has passed. When the door turns, the elements in its cell grow or are squashed with it.
    void playChange(const UpdateEntity& change, Callback done) override;

private:
    void showState();
    // These answer how many seconds they take.
    double slide(std::string_view clip);
    double close(const ElementList& elements);
    void open(const ElementList& elements);

    Sprite* picture = nullptr;
};
