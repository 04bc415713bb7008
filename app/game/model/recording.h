// Plays a level again exactly: what it draws by chance and where the player taps goes through a recording,
// which writes both down, or gives them back in the same order. The third kind lets all pass.
//
// The file has a line for the result, `result(win,12)` or `result(lose,12)` with the number of rounds, one
// for each event, `random 3` or `click(2,4)`, and `end`.
#pragma once

#include "app/game/define/gridPos.h"

#include <memory>
#include <optional>
#include <string>

class RulesEnvironment;

class Recording {
public:
    virtual ~Recording() = default;

    // A whole number from `low` to `high`, both included; a replayer answers what was drawn then.
    virtual int random(int low, int high) = 0;
    virtual GridPos click(GridPos grid) = 0;
    virtual void finish(bool won, int rounds) = 0;
    // Of the level that is played again.
    virtual std::optional<int> getTotalRound() const { return std::nullopt; }
};

// Writes the file when it finishes.
std::unique_ptr<Recording> createRecorder(const std::string& path, RulesEnvironment& environment);
// Throws when the file is no recording; later, when the level asks for something else than it did then.
std::unique_ptr<Recording> createReplayer(const std::string& path, RulesEnvironment& environment);
std::unique_ptr<Recording> disableRecording(RulesEnvironment& environment);
