/*
 * Counts landings in a counter that an element shares with its clones.
 */
#include "app/game/elementModels/goods.h"

#include <stdexcept>

void Goods::decreaseClearCount() {
    if (*numFlying == 0)
        throw std::logic_error("more goods have landed than took off");
    --*numFlying;
}
