// The money order that is under way.
#pragma once

#include "base/current.h"
#include <optional>

// Where in the game something is sold.
enum class StoreType { GIFT = 1, ITEM = 2, GOLD = 3, USE = 4, IN_GAME = 5, PUSH_GIFT = 6 };

struct PaymentType final : public Current<PaymentType> {
    std::optional<StoreType> goodsType; // nothing before the first order
};
inline PaymentType& paymentType() {
    return PaymentType::alive();
}
