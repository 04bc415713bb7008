// The short texts with which level designs describe cells, paths and lists of weights:
//     "1:1-9; 4:2,7"         cells: row 1, columns 1 to 9, and row 4, columns 2 and 7
//     "2:1 > 2:4 > 4:4"      a path, described by its corners
//     "4x2 3.7 3"            the weights 4, 4, 3.7 and 3
// All functions throw std::invalid_argument with the reason when a text is wrong or leaves the board.
#pragma once

#include "app/game/define/gridPos.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct BoardSize {
    int rows = 9;
    int columns = 9;
};

GridPos parseCell(std::string_view text, BoardSize size);
// The cells in the order of the text. A cell that is listed twice is an error.
std::vector<GridPos> parseCells(std::string_view text, BoardSize size);
std::pair<GridPos, GridPos> parseMove(std::string_view text, BoardSize size);
// Returns all cells of the path, not only the corners.
std::vector<GridPos> parsePath(std::string_view text, BoardSize size);
std::vector<double> parseWeights(std::string_view text);

// For example "3:4".
std::string cellText(GridPos pos);
