// A player who has come some way, for those who make the game: `./play --passed 40`.
#pragma once

// Writes the files of the phone's guest, before anybody logs in. The levels of the first city have three
// stars, the others one to three; there is gold, silver, and some of everything that a bag can hold, and
// houses in the cities. The guides of these levels have been seen.
void writePreparedPlayer(int passedLevels);
