// A stone door that is open for three rounds and closed for three. Lamps on it count the rounds.
#pragma once

#include "app/game/elementViews/entityView.h"

#include <string_view>

class Sprite;

class RockDoorView final : public EntityView {
public:
    RockDoorView(LevelView& board, const EntityPtr& shown);

    void update(const EntityPtr& newEntity) override;
    // Called after each round. When the door opens or closes, the elements in its cell appear or disappear
    // with it.
    void playChange(const UpdateEntity& change, Callback done) override;

private:
    void showState();
    // These return how many seconds they take.
    double slide(std::string_view clip);
    double close(const ElementList& elements);
    void open(const ElementList& elements);

    Sprite* picture = nullptr;
};
