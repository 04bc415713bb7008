// The table of the game's levels, what each board is called, and how hard it is meant to be.
#pragma once

#include "app/boot/readAssets.h"
#include "app/game/levels/levelTable.h"
#include "app/language/twinText.h"
#include "base/current.h"

#include <optional>

class LevelConfig final : public Current<LevelConfig> {
public:
    // Null for a level that doesn't exist.
    const LevelRow* getRow(int levelId) const;
    const std::vector<CityLevels>& cities() const { return table.cities; }
    // The city to which the level belongs, from 1 on; 1 when it belongs to none.
    int getMapIdByLevelId(int levelId) const;

    // The name that a level's card shows. It belongs to the design, so it moves along when the order changes.
    std::string nameOf(int designId) const;

    // How often the makers expect a player to fail before the first win. Empty for a level that doesn't adapt
    // to the player.
    std::optional<int> expectedFailures(int levelId) const;

private:
    void read();

    LevelTable table;
    std::map<int, TwinText> names;                      // by design
    mutable std::map<int, std::optional<int>> failures; // by design; filled in as they are asked for
    Connection reading = readAssets([this] { read(); });
};

inline LevelConfig& levelConfig() {
    return LevelConfig::alive();
}
