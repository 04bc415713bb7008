// Lets a level be played again in exactly the same way. All random numbers and taps go through a recording. A
// recorder writes them to a file, and a replayer returns them in the same order. The third kind does nothing.
//
// The file begins with the result, `result(win,12)` or `result(lose,12)` with the number of rounds. Then
// there is a line for each event, `random 3` or `click(2,4)`, and at last `end`.
#pragma once

#include "app/game/define/gridPos.h"

#include <memory>
#include <optional>
#include <string>

class RulesEnvironment;

class Recording {
public:
    virtual ~Recording() = default;

    // Returns a whole number from `low` to `high`, both included. A replayer returns the recorded one.
    virtual int random(int low, int high) = 0;
    virtual GridPos click(GridPos grid) = 0;
    virtual void finish(bool won, int rounds) = 0;
    // The number of rounds that were recorded; only for a replayer.
    virtual std::optional<int> getTotalRound() const { return std::nullopt; }
};

// Writes the file when `finish` is called.
std::unique_ptr<Recording> createRecorder(const std::string& path, RulesEnvironment& environment);
// Throws when the file isn't a recording. It also throws later, if the level doesn't ask for the same events
// as when it was recorded.
std::unique_ptr<Recording> createReplayer(const std::string& path, RulesEnvironment& environment);
std::unique_ptr<Recording> disableRecording(RulesEnvironment& environment);
