// What kind of thing an item is.
#pragma once

// Lasts a day after it was received.
inline bool isTimeLimited(int itemId) {
    return itemId >= 3000 && itemId < 4000;
}
