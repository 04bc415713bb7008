// The player's way through the cities. Whoever passes the last level of a city unlocks the next one, and
// enters it by way of the world map.
//
// Only the highest city entered is stored. The rest follows from it and the levels, so that no kill, no
// restored progress and no other phone can leave the two at odds.
#pragma once

int highestCityEntered();
// Kept at once. A city on the way that was entered before changes nothing.
void enterCity(int cityId);

// The city that is unlocked and waits for the player to move there; 0 when none does.
int pendingCity();
// The last city whose levels can be played.
int lastOpenCity();
