// Makes a player who has already come some way, for those who make the game: `./play --passed 40`.
#pragma once

// Writes the files of this phone's guest, and must run before the login. The levels of the first city have
// three stars, the others one to three. The player has gold, silver, some of every item and houses in the
// cities, and has seen the guides of these levels.
void writePreparedPlayer(int passedLevels);
