// Rates a board for a player who wants to win.
#pragma once

class LevelModel;

// About the number of moves that are still needed, as a negative number. A lost board is rated far lower than
// all others, and a won board higher.
double rateBoard(const LevelModel& model);
// The same for a map with water, where only the way to the exit counts.
double rateStream(const LevelModel& model);
