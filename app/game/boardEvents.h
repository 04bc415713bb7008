// What the board tells the rest of the game while it plays a move.
#pragma once

struct BombsIgnited {
    int num = 0;         // bombs fired together
    double x = 0, y = 0; // of the firing cell, in the board view
    int level = 0;       // 1 a single bomb, 2 or 3 a combination, 4 a ghost bomb
};

struct SpecialScore {
    int praiseLevel = 0; // 1 to 4
};

struct ClickedCell {
    int row = 0;
    int column = 0;
};
