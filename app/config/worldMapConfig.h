// Where each city stands on the world map: the table `config/worldMapConfig.json`.
#pragma once

#include <vector>

struct WorldMapRow {
    int cityId = 0;
    int worldMapIdx = 0; // the panel, from 1 to 3
    int idx = 0;         // the name of the city's node on that
};

constexpr int WORLD_MAP_PANELS = 3;

std::vector<WorldMapRow> readWorldMapConfig();
