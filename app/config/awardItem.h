#pragma once

// One line of a reward.
struct AwardItem {
    int itemId = 0;
    int count = 0;
    int cdkey = 0; // instead of a count: of a gold leaf that lay on a board
};
