// The level table of the game, with what the designs themselves tell of their difficulty.
#pragma once

#include "app/boot/bootloader.h"
#include "app/game/levels/levelTable.h"
#include "base/current.h"

#include <optional>

class LevelConfig final : public Current<LevelConfig> {
public:
    // Null for a level that doesn't exist.
    const LevelRow* getRow(int levelId) const;
    const std::vector<CityLevels>& cities() const { return table.cities; }
    // From 1 on; 1 for a level that no city holds.
    int getMapIdByLevelId(int levelId) const;

    // How often its makers expect a player to fail before the first win. Nothing for a level that is the same
    // for everyone.
    std::optional<int> expectedFailures(int levelId) const;

private:
    void read();

    LevelTable table;
    mutable std::map<int, std::optional<int>> failures; // by design, as far as they have been read
    Connection reading = bootloader().readAssets([this] { read(); });
};

inline LevelConfig& levelConfig() {
    return LevelConfig::alive();
}
