// Describes the board as text, for tools and tests.
#pragma once

#include <string>

class ElementGrid;

// The elements of a cell from the lowest up: "ICE/2+JEWEL/BLUE*ROW_BOMB". Each one is its type, its colour,
// its hit points if it has more than 1, and after the star the bomb that its group would leave.
std::string describeGrid(const ElementGrid& grid);
