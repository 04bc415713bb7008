// What a board is worth to somebody who wants to win it.
#pragma once

class LevelModel;

// About as many moves as the level still needs, below 0. A board that is lost is far below all others, one
// that is won above them.
double rateBoard(const LevelModel& model);
// The same for a stream map, where only the way to the exit counts.
double rateStream(const LevelModel& model);
