// Writes and reads the file of the player's cities.
#pragma once

#include "app/models/city/cityRecords.h"

#include <string>
#include <string_view>

// The cities of a player who hasn't built anything.
CityState newCities();

std::string encode(const CityState& state);
// Also reads files of older and newer versions of the game. What is missing is taken from `newCities`, and
// what the tables don't know is kept for the newer version. Empty when the text isn't such a file.
std::optional<CityState> decodeCities(std::string_view text);
