// A boss covers two by two cells. It gathers strength, and then throws things onto the board. When a clear
// hits several of its cells, each of them counts as a hit.
#pragma once

#include "app/game/elementModels/wideElement.h"

class Boss final : public WideElement {
public:
    enum class State : uint8_t { IDLE = 1, CHARGE_1, CHARGE_2, STUN };

    Boss(const ElementSpec& spec, const ElementOrigin& origin)
        : WideElement(spec, origin),
          castConfig(spec.cast) {}
    ElementPtr clone() const override { return std::make_shared<Boss>(*this); }

    // Takes as many hit points as the clear's level. A blast also stuns the boss.
    bool clear(int level, ElementColor) override;
    bool collidedClear(const ElementGrid&, ElementColor) override { return takeHits(1); }
    bool forceClear() override { return takeHits(2); }

    State getState() const { return state; }
    void setState(State newState) { state = newState; }
    // A stunned boss wakes at the end of the next round.
    bool isRestoreNextRound() const { return restoresNextRound; }
    void setRestoreNextRound(bool restores) { restoresNextRound = restores; }

    // The element that the boss throws.
    const ElementSpec& getCastConfig() const { return *castConfig; }
    std::vector<GridPos> getGrids() const override;
    EntityStatus getStatus() const override;

private:
    bool takeHits(int count);

    State state = State::IDLE;
    bool restoresNextRound = false;
    std::shared_ptr<const ElementSpec> castConfig;
};
