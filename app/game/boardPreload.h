// Brings in what the board plays, so that no first blast of a level stutters.
#pragma once

class LevelModel;

void preloadBoard(const LevelModel& level);
