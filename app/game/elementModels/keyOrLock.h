// A key, or the lock that it opens. The water that reaches the key sends it to a lock of the same number.
#pragma once

#include "app/game/elementModels/baseElement.h"

class KeyOrLock final : public BaseElement {
public:
    KeyOrLock(const ElementSpec& spec, const ElementOrigin& origin)
        : BaseElement(spec, origin),
          number_(spec.number) {}
    ElementPtr clone() const override { return std::make_shared<KeyOrLock>(*this); }

    int getNumber() const { return number_; }
    bool isMatch(const KeyOrLock& other) const { return number_ == other.number_; }

private:
    int number_;
};
