// How hard the designs are: `app/game/levels/measured.txt`, a row for each. People compare levels in it, and
// `leveltool road` needs no games of its own while the rows fit the designs.
#pragma once

#include "tools/levelPlayers/winOdds.h"

#include <filesystem>
#include <map>
#include <string>

struct MeasuredLevel {
    WinOdds follower;
    WinOdds planner;
    std::string row; // as in the table
};

// Lets both players play the design at each of its difficulties.
MeasuredLevel measureLevel(const std::filesystem::path& file,
                           const std::shared_ptr<const LevelDesign>& design, int plays, int threads);

extern const char* const MEASURED_HEADING;

class MeasuredTable {
public:
    explicit MeasuredTable(const std::filesystem::path& assets); // the `res` folder

    // Nothing for a design that is new, or has changed since it was measured.
    const MeasuredLevel* find(const std::filesystem::path& file) const;

    void set(int designId, MeasuredLevel level) { levels.insert_or_assign(designId, std::move(level)); }
    void save() const;

private:
    std::filesystem::path path;
    std::map<int, MeasuredLevel> levels; // by design
};
