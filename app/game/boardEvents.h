// Events that the board sends while it plays a move.
#pragma once

struct BombsIgnited {
    int num = 0;         // how many bombs went off together
    double x = 0, y = 0; // place of the tapped cell, in the board's view
    int level = 0;       // 1 for a single bomb, 2 or 3 for a combination, 4 for a ghost bomb
};

struct SpecialScore {
    int praiseLevel = 0; // 1 to 4
};

struct ClickedCell {
    int row = 0;
    int column = 0;
};
