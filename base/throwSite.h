// Remembers where the last exception of this thread was thrown. That stack no longer exists when a handler
// runs, so every `throw` records it here.
#pragma once

struct ThrowSite {
    static constexpr int MOST_FRAMES = 32;

    void* frames[MOST_FRAMES];
    int count = 0;
};

const ThrowSite& lastThrowSite();
