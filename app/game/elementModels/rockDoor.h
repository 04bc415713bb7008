// A rock door is open for three rounds and closed for three. While closed, it covers everything in its cell.
#pragma once

#include "app/game/elementModels/baseElement.h"
#include "app/game/elementModels/elementGrid.h"

class RockDoor final : public BaseElement {
public:
    static constexpr int NUM_SWITCH_ROUNDS = 3;
    static constexpr int MAX_STATE_COUNT = 2 * NUM_SWITCH_ROUNDS;

    RockDoor(const ElementSpec& spec, const ElementOrigin& origin)
        : BaseElement(spec, origin),
          stateCount(spec.state) {
        updateTraits();
    }
    ElementPtr clone() const override { return std::make_shared<RockDoor>(*this); }

    int getStateCount() const { return stateCount; }
    bool isOpen() const { return stateCount <= NUM_SWITCH_ROUNDS; }

    // Called after each round.
    void update(ElementGrid& cell) {
        stateCount = stateCount % MAX_STATE_COUNT + 1;
        updateTraits();
        cell.update();
    }

private:
    void updateTraits() { setTraits(isOpen() ? openRockDoorTraits() : traitsOf(ElementType::ROCK_DOOR)); }

    int stateCount;
};
