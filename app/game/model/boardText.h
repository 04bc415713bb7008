// The board in words, for the tools and tests that look at it.
#pragma once

#include <string>

class ElementGrid;

// A cell's stack, lowest layer first: "ICE/2+JEWEL/BLUE*ROW_BOMB". An element is its type, its colour, its
// hit points when they are not 1, and the bomb that its group would leave.
std::string describeGrid(const ElementGrid& grid);
