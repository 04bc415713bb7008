// What frames cost: the processor time of the main thread, which a busy machine falsifies least, and memory.
#pragma once

#include <ctime>
#include <malloc.h>

inline double threadMilliseconds() {
    timespec used{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
    return static_cast<double>(used.tv_sec) * 1e3 + static_cast<double>(used.tv_nsec) / 1e6;
}

inline double allocatedMegabytes() {
    const struct mallinfo2 use = mallinfo2();
    return static_cast<double>(use.uordblks + use.hblkhd) / 1e6;
}
