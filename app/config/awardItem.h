#pragma once

// One item of a reward, and how many of it.
struct AwardItem {
    int itemId = 0;
    int count = 0;
    int cdkey = 0; // for a gold leaf found on a board, which has this one-time key in place of a count
};
