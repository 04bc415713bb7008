// The file of the player's cities.
#pragma once

#include "app/models/city/cityRecords.h"

#include <string>
#include <string_view>

// What a player finds who has built nothing.
CityState newCities();

std::string encode(const CityState& state);
// The file may be of an older or a newer game: what it lacks is as in `newCities`, and what the tables lack
// is kept for the game that knows it. Nothing for a text that is no such file.
std::optional<CityState> decodeCities(std::string_view text);
