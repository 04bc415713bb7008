/*
 * Works out which pictures make up the ground: a chequered tile for each cell of the board, and an
 * outline around the board and its holes. The outline is placed from the open side, in holes and
 * in the cells just outside. Corners are laid first and noted in a table; the lines come in a
 * second pass, because the picture and place of a line depend on the corners at its ends, some of
 * them in neighbouring cells.
 */
#include "app/game/boardGround.h"

#include <array>
#include <bitset>

namespace {

// Corners 1 to 4 are inside a cell that isn't part of the board, where the board touches two of its sides: 1
// is above left, the others follow clockwise. Corners 5 to 8 are beside an outer corner of the board: 5 is
// below left, 6 below right, 7 above right, and 8 above left.
constexpr int CORNERS = 8;
using Corners = std::bitset<CORNERS + 1>;

// The outline stands a little inside of the cells that it surrounds.
constexpr double INNER = 34.5;
constexpr double OUTER_X = 40.5;
constexpr double EDGE = 37.5;
// How far a line moves away from a corner that stands at only one of its ends. With corner 1 but
// not 2, the line along the top is centred at x = 4.5.
constexpr double SHIFT_X = 4.5;
constexpr double SHIFT_Y = 4.25;

constexpr auto INNER_CORNER = "temp/terrain/border_corner_inner.png";
constexpr auto OUTER_CORNER = "temp/terrain/border_corner_outer.png";
constexpr auto LINE_60 = "temp/terrain/border_line_60_inner.png";
constexpr auto LINE_69 = "temp/terrain/border_line_69_inner.png";
constexpr auto LINE_78 = "temp/terrain/border_line_78_inner.png";
constexpr auto LINE_PLAIN = "temp/terrain/border_line_80.png";

struct CornerPiece {
    std::string_view picture;
    Vec2 offset;
    double rotation;
};

// Entry 0 is empty, so that a corner's number is its index. In the offsets y grows upwards: corner
// 1, above left, is at {-34.5, 34.5}.
constexpr std::array<CornerPiece, CORNERS + 1> CORNER_PIECES{{
    {},
    {INNER_CORNER, {-INNER, INNER}, 0},
    {INNER_CORNER, {INNER, INNER}, 90},
    {INNER_CORNER, {INNER, -INNER}, 180},
    {INNER_CORNER, {-INNER, -INNER}, 270},
    {OUTER_CORNER, {-OUTER_X, -EDGE}, 0},
    {OUTER_CORNER, {OUTER_X, -EDGE}, 90},
    {OUTER_CORNER, {OUTER_X, EDGE}, 180},
    {OUTER_CORNER, {-OUTER_X, EDGE}, 270},
}};

// Which of a cell's eight neighbours are board.
struct Around {
    bool above, below, left, right, aboveLeft, aboveRight, belowLeft, belowRight;
};

class Ground {
public:
    Ground(int rows, int columns, const std::function<bool(GridPos)>& isHoleAt)
        : maxRow(rows),
          maxColumn(columns),
          isHole(isHoleAt),
          corners(static_cast<size_t>(rows + 4) * (columns + 4)) {}

    std::vector<GroundPiece> layOut() {
        for (int row = 1; row <= maxRow; ++row) {
            for (int column = 1; column <= maxColumn; ++column) {
                if (isBoard({row, column})) {
                    // Neighbours in a row or column always differ: {1, 1} has the sum 2 and gets
                    // grid_0, {1, 2} has 3 and gets grid_1.
                    add((row + column) % 2 ? "temp/terrain/grid_1.png" : "temp/terrain/grid_0.png",
                        {row, column}, {}, 0);
                }
            }
        }
        forEachOpen([this](GridPos grid) { placeCorners(grid); });
        // Needs the finished table, so the two passes can't be merged: placeLines also reads
        // corners of the row below, which a single pass wouldn't have reached.
        forEachOpen([this](GridPos grid) { placeLines(grid); });
        // Hands the list over and leaves this object without it, so layOut is meant for one call
        // on each Ground.
        return std::move(pieces);
    }

private:
    // The range is tested first, so isHole is asked only about cells within the rows and columns
    // of the board.
    bool isBoard(GridPos grid) const {
        return grid.row >= 1 && grid.row <= maxRow && grid.column >= 1 && grid.column <= maxColumn &&
               !isHole(grid);
    }

    // Visits the holes, and the cells right outside the board.
    template <typename Visit>
    void forEachOpen(Visit visit) {
        for (int row = 0; row <= maxRow + 1; ++row) {
            for (int column = 0; column <= maxColumn + 1; ++column)
                if (!isBoard({row, column}))
                    visit(GridPos{row, column});
        }
    }

    Corners& cornersAt(GridPos grid) {
        // Cells from one before to two after the board can be asked for, as placeLines looks one
        // further than the cells it visits. With 9 columns that is -1 to 11, so 13 to a row, and
        // {0, 0} is at 1 x 13 + 1 = 14.
        return corners[static_cast<size_t>(grid.row + 1) * (maxColumn + 4) + grid.column + 1];
    }

    Around around(GridPos grid) const {
        const auto at = [&](int row, int column) { return isBoard({grid.row + row, grid.column + column}); };
        return {at(-1, 0), at(1, 0), at(0, -1), at(0, 1), at(-1, -1), at(-1, 1), at(1, -1), at(1, 1)};
    }

    void add(std::string_view picture, GridPos grid, Vec2 offset, double rotation) {
        pieces.push_back({picture, grid, offset, rotation});
    }

    void placeCorners(GridPos grid) {
        const Around a = around(grid);
        // Corners 1 to 4 need board on two adjoining sides. Corners 5 to 8 need board above or
        // below that ends there, with neither the diagonal cell nor the side cell being board. A
        // hole with board all around gets 1 to 4; the cell above a board of a single cell gets 5
        // and 6.
        const bool holds[CORNERS + 1] = {false,
                                         a.above && a.left,
                                         a.above && a.right,
                                         a.below && a.right,
                                         a.below && a.left,
                                         a.below && !a.belowLeft && !a.left,
                                         a.below && !a.belowRight && !a.right,
                                         a.above && !a.aboveRight && !a.right,
                                         a.above && !a.aboveLeft && !a.left};
        for (int kind = 1; kind <= CORNERS; ++kind) {
            if (holds[kind]) {
                cornersAt(grid).set(kind);
                add(CORNER_PIECES[kind].picture, grid, CORNER_PIECES[kind].offset,
                    CORNER_PIECES[kind].rotation);
            }
        }
    }

    void placeLines(GridPos grid) {
        const Corners c = cornersAt(grid);
        // Outer corners are noted only in cells above or below the board. A cell to its left or
        // right has to ask its diagonal neighbours whether the board's edge ends at both corners.
        // A board cell's own entry stays empty, so it answers false.
        const auto next = [&](int row, int column, int kind) {
            return cornersAt({grid.row + row, grid.column + column})[kind];
        };
        struct Line {
            bool holds;
            Vec2 offset;
            std::string_view picture;
            double rotation;
        };
        // LINE_60 fits between two inner corners, LINE_69 has an inner corner at one end, and
        // LINE_78 runs between two outer corners. For a board of the single cell {1, 1}, the cell
        // {1, 0} finds corner 5 in {0, 1} and corner 8 in {2, 1}, and gets LINE_78 on its right.
        const Line besideCorners[] = {
            {c[1] && c[2], {0, EDGE}, LINE_60, 0},
            {c[3] && c[4], {0, -EDGE}, LINE_60, 180},
            {c[1] && !c[4], {-EDGE, -SHIFT_Y}, LINE_69, 270},
            {c[2] && !c[3], {EDGE, -SHIFT_Y}, LINE_69, 90},
            {c[1] && !c[2], {SHIFT_X, EDGE}, LINE_69, 0},
            {c[2] && !c[1], {-SHIFT_X, EDGE}, LINE_69, 0},
            {c[4] && !c[3], {SHIFT_X, -EDGE}, LINE_69, 180},
            {c[3] && !c[4], {-SHIFT_X, -EDGE}, LINE_69, 180},
            {c[1] && c[4], {-EDGE, 0}, LINE_60, 270},
            {c[2] && c[3], {EDGE, 0}, LINE_60, 90},
            {c[4] && !c[1], {-EDGE, SHIFT_Y}, LINE_69, 270},
            {c[3] && !c[2], {EDGE, SHIFT_Y}, LINE_69, 90},
            {c[5] && c[6], {0, -EDGE}, LINE_78, 180},
            {c[7] && c[8], {0, EDGE}, LINE_78, 0},
            {next(-1, 1, 5) && next(1, 1, 8), {EDGE, 0}, LINE_78, 90},
            {next(-1, -1, 6) && next(1, -1, 7), {-EDGE, 0}, LINE_78, 270},
        };
        for (const Line& line : besideCorners)
            if (line.holds)
                add(line.picture, grid, line.offset, line.rotation);
        // With one inner corner, every side that touches the board has one: corner 1 means board
        // above and left, and board on the right would add corner 2. The lines above have then
        // covered all sides, and going on would draw some twice.
        if (c[1] || c[2] || c[3] || c[4])
            return;
        const Around a = around(grid);
        // A side is drawn here if the board goes on past at least one of its ends. If it ends at
        // both, the side already has its LINE_78.
        const Line plain[] = {
            {a.above && (a.aboveRight || a.aboveLeft), {0, EDGE}, LINE_PLAIN, 180},
            {a.below && (a.belowRight || a.belowLeft), {0, -EDGE}, LINE_PLAIN, 0},
            {a.left && (a.aboveLeft || a.belowLeft), {-EDGE, 0}, LINE_PLAIN, 90},
            {a.right && (a.aboveRight || a.belowRight), {EDGE, 0}, LINE_PLAIN, 270},
        };
        for (const Line& line : plain)
            if (line.holds)
                add(line.picture, grid, line.offset, line.rotation);
    }

    int maxRow;
    int maxColumn;
    // Only a reference, so the function must outlive this object. That holds in layOutGround,
    // where the Ground is gone before the call returns.
    const std::function<bool(GridPos)>& isHole;
    std::vector<Corners> corners; // begins with row -1 and column -1
    std::vector<GroundPiece> pieces;
};

} // namespace

// Rows and columns count from 1. If no cell is board, nothing has an edge, and the result is
// empty.
std::vector<GroundPiece> layOutGround(int maxRow, int maxColumn, const std::function<bool(GridPos)>& isHole) {
    return Ground(maxRow, maxColumn, isHole).layOut();
}
