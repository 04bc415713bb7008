// Where the last exception of this thread was thrown. By the time a handler runs, that stack is gone, so
// every `throw` notes it here.
#pragma once

struct ThrowSite {
    static constexpr int MOST_FRAMES = 32;

    void* frames[MOST_FRAMES];
    int count = 0;
};

const ThrowSite& lastThrowSite();
