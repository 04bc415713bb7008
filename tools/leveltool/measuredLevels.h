// The measured difficulty of the designs, with a row for each in `app/game/levels/measured.txt`. People use
// it to compare levels, and as long as the rows are up to date, `leveltool road` needn't play any games.
#pragma once

#include "tools/levelPlayers/winOdds.h"

#include <filesystem>
#include <map>
#include <string>

struct MeasuredLevel {
    WinOdds follower;
    WinOdds planner;
    std::string row;         // row in the table
    int winsWithoutStar = 0; // every win should earn one
};

// Lets both players play the design at each of its difficulty numbers.
MeasuredLevel measureLevel(const std::filesystem::path& file,
                           const std::shared_ptr<const LevelDesign>& design, int plays, int threads);

extern const char* const MEASURED_HEADING;

class MeasuredTable {
public:
    explicit MeasuredTable(const std::filesystem::path& assets); // the `res` folder

    // Null for a design that is new or has changed since it was measured.
    const MeasuredLevel* find(const std::filesystem::path& file) const;

    void set(int designId, MeasuredLevel level) { levels.insert_or_assign(designId, std::move(level)); }
    void save() const;

private:
    std::filesystem::path path;
    std::map<int, MeasuredLevel> levels; // by design
};
