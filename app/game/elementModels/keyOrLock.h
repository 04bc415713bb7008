// A key or a lock. When water reaches a key, it flies to a lock with the same number and opens it.
#pragma once

#include "app/game/elementModels/baseElement.h"

class KeyOrLock final : public BaseElement {
public:
    KeyOrLock(const ElementSpec& spec, const ElementOrigin& origin)
        : BaseElement(spec, origin),
          number(spec.number) {}
    ElementPtr clone() const override { return std::make_shared<KeyOrLock>(*this); }

    int getNumber() const { return number; }
    bool isMatch(const KeyOrLock& other) const { return number == other.number; }

private:
    int number;
};
