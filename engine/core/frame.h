// The number of the frame that is being worked out. Timers and actions use it to begin on the frame after the
// one in which they were asked for.
#pragma once

#include "base/current.h"

#include <cstdint>

struct Frame final : Current<Frame> {
    uint64_t number = 0;
};

// Remembers the frame in which something was started.
class FrameStamp {
public:
    FrameStamp() : number(Frame::current() ? Frame::current()->number : 0) {}

    // Without an engine there are no frames, and any step is a later one.
    bool isThisFrame() const { return Frame::current() && Frame::current()->number == number; }

private:
    uint64_t number;
};
