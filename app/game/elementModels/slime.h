// A slime sits on a jewel. As long as it isn't hurt, it moves to another jewel after each round. A hurt slime
// heals at the end of the next round.
#pragma once

#include "app/game/elementModels/baseElement.h"

class Slime final : public BaseElement {
public:
    static constexpr int WHOLE_HP = 2;

    Slime(const ElementSpec& spec, const ElementOrigin& origin) : BaseElement(spec, origin) {
        setHp(WHOLE_HP);
    }
    ElementPtr clone() const override { return std::make_shared<Slime>(*this); }

    void setRestoreNextRound(bool restores) { restoresNextRound = restores; }
    bool isRestoreNextRound() const { return restoresNextRound; }
    void restore() {
        setHp(WHOLE_HP);
        restoresNextRound = false;
    }

private:
    bool restoresNextRound = false;
};
