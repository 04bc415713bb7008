// Where each city stands on the world map: the table `config/worldMapConfig.json`.
#pragma once

#include <vector>

struct WorldMapRow {
    int cityId = 0;
    int worldMapIdx = 0; // number of the panel, from 1 to 3
    int idx = 0;         // the city's node on that panel is named by this number
};

constexpr int WORLD_MAP_PANELS = 3;

std::vector<WorldMapRow> readWorldMapConfig();
