// The player's way through the cities. Passing the last level of a city unlocks the next one, which the
// player enters on the world map.
//
// Only the highest city entered is saved. Everything else follows from it and from the levels, so the two
// always fit together, even after a crash or with progress from another phone.
#pragma once

int highestCityEntered();
// Saved at once. Does nothing for a city that was entered before.
void enterCity(int cityId);

// The unlocked city to which the player hasn't moved yet; 0 when there is none.
int pendingCity();
// The last city whose levels can be played.
int lastOpenCity();
// The highest level that can be played. While the next city waits, that is the last one before it.
int lastOpenLevel();
