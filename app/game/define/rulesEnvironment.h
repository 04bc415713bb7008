// What the board's rules ask of the machine they run on. The game answers with its own chance, clocks and
// player; a test or a tool answers in a way that repeats exactly.
#pragma once

#include <functional>
#include <string>

class RulesEnvironment {
public:
    virtual ~RulesEnvironment() = default;

    // A whole number from `low` to `high`, both included.
    virtual int random(int low, int high) = 0;
    // A new board is made: the game seeds its chance anew.
    virtual void reseed() {}

    // Seconds of processor time that the program has used.
    virtual double processorTime() = 0;

    // Calls `step` on every coming frame, with the seconds since the last one, until it answers false or the
    // level is left.
    virtual void everyFrame(std::function<bool(double)> step) = 0;
    virtual void setFrameInterval(double) {}

    virtual void log(const std::string& line) = 0;

    // The player has had the gold leaf of this award already.
    virtual bool isUsedCdkey(int) { return false; }

    // Ids count on over all boards, so that a view never takes an entity for another one.
    int nextEntityId() { return ++lastEntityId; }
    int nextQueueId() { return ++lastQueueId; }
    // For a second board that takes over the elements of another one: its own stay apart from them.
    void startIdsAt(int id) { lastEntityId = id; }

private:
    int lastEntityId = 0;
    int lastQueueId = 1; // the default queue
};
