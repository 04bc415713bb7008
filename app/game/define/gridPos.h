// A cell of the board. Rows and columns count from 1; row 1 is at the top.
#pragma once

#include <compare>
#include <cstddef>
#include <functional>

struct GridPos {
    int row = 0;
    int column = 0;

    auto operator<=>(const GridPos&) const = default;
};

template <>
struct std::hash<GridPos> {
    size_t operator()(GridPos pos) const noexcept { return static_cast<size_t>(pos.row) * 64 + pos.column; }
};
