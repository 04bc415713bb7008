// What kind of thing an item is.
#pragma once

// Whether the item vanishes from the bag a day after it was received.
inline bool isTimeLimited(int itemId) {
    return itemId >= 3000 && itemId < 4000;
}
