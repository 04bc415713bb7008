// Writes and reads the file of the player's cities.
#pragma once

#include "app/models/city/cityRecords.h"

#include <string>
#include <string_view>

namespace clientToServerMsg {
class CityBuild;
}

// The cities of a player who hasn't built anything.
CityState newCities();

std::string encode(const CityState& state);
// Also reads files of older and newer versions of the game. What is missing is taken from `newCities`, and
// what the tables don't know is kept for the newer version. Empty when the text isn't such a file.
std::optional<CityState> decodeCities(std::string_view text);

// What the servers tell of a building, as far as this game knows its stages: another phone may have a newer
// one. Empty when this game doesn't know the building.
std::optional<BuildingRecord> buildingOf(int cityId, const clientToServerMsg::CityBuild& build);
