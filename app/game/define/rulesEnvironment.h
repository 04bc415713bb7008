// What the board's rules need from the machine on which they run: random numbers, clocks and a few facts
// about the player. Tests and tools give answers that can be repeated exactly.
#pragma once

#include <functional>
#include <string>

class RulesEnvironment {
public:
    virtual ~RulesEnvironment() = default;

    // Returns a whole number from `low` to `high`, both included.
    virtual int random(int low, int high) = 0;
    // Called for each new board. The game then seeds its random numbers again.
    virtual void reseed() {}

    // Seconds of processor time that the program has used.
    virtual double processorTime() = 0;

    // Calls `step` in each coming frame, with the seconds since the last one, until it returns false or the
    // player leaves the level.
    virtual void everyFrame(std::function<bool(double)> step) = 0;
    virtual void setFrameInterval(double) {}

    virtual void log(const std::string& line) = 0;

    // Whether the player has already received the gold leaf with this one-time key.
    virtual bool isUsedCdkey(int) { return false; }

    // Ids are never used again on later boards, so that a view can't mistake one entity for another.
    int nextEntityId() { return ++lastEntityId; }
    int nextQueueId() { return ++lastQueueId; }
    // Needed for a second board that takes elements from another one, so that the ids of both don't clash.
    void startIdsAt(int id) { lastEntityId = id; }

private:
    int lastEntityId = 0;
    int lastQueueId = 1; // the default queue
};
