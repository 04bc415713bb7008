// The actions, timers and listeners of a node. Private to the stage. Most nodes have none, so they are kept
// apart from the node.
#pragma once

#include "engine/core/frame.h"
#include "engine/stage/node.h"

struct RunningAction::Entry {
    ActionTarget target;
    double length;
    std::unique_ptr<ActionWork> work;
    int tag;
    double elapsed = 0;
    bool isOver = false;
    FrameStamp started;

    void stop() { isOver = target.isStopped = true; }
};

struct TouchListening::Entry {
    TouchListener listener;
    bool isStopped = false;
};

struct Node::Life {
    std::vector<std::shared_ptr<RunningAction::Entry>> actions;
    std::vector<std::shared_ptr<TouchListening::Entry>> touches;
    Timers timers;
    Signal<> entered;
    Signal<> left;
    bool isAdvancing = false;
};
