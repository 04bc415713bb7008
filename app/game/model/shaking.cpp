/*
 * Turns a blast into lines of cells beside it, each with a push direction, and collects the jewels
 * and bombs on top of them. The public functions choose the lines from the kind of bomb or
 * combination and its cell. Parallel lines share no cell and go straight to `shake`, which makes
 * one record per element. Crossing lines go to `shakeTogether`, which merges the pushes on each
 * element and groups the elements by direction.
 */
#include "app/game/model/shaking.h"

#include <algorithm>
#include <array>
#include <utility>

namespace {

using enum Direction;

// Cells of one row or column that are pushed in the same direction.
struct ShakeLine {
    GridPos first;
    GridPos last;
    Direction direction;
};

// Stands for the far end of the board; `shake` cuts it down to the last row or column.
constexpr int ALL = 99;

ShakeLine row(int row, Direction direction, int firstColumn = 1, int lastColumn = ALL) {
    return {{row, firstColumn}, {row, lastColumn}, direction};
}

ShakeLine column(int column, Direction direction, int firstRow = 1, int lastRow = ALL) {
    return {{firstRow, column}, {lastRow, column}, direction};
}

// The order doesn't matter: UP and LEFT give UP_LEFT either way. Pairs without a diagonal, such as
// UP and DOWN or two equal directions, keep the first.
Direction mergeDirections(Direction first, Direction second) {
    const auto hasBoth = [&](Direction one, Direction other) {
        return (first == one && second == other) || (first == other && second == one);
    };
    return hasBoth(UP, LEFT)      ? UP_LEFT
           : hasBoth(UP, RIGHT)   ? UP_RIGHT
           : hasBoth(DOWN, LEFT)  ? DOWN_LEFT
           : hasBoth(DOWN, RIGHT) ? DOWN_RIGHT
                                  : first;
}

// The jewels and bombs on top of these cells, with a record for each.
std::vector<ShakenInfo> shake(const ElementGrids& grids, const std::vector<ShakeLine>& lines) {
    std::vector<ShakenInfo> infos;
    for (const ShakeLine& line : lines) {
        // Lines may lie off the board: a blast in row 1 has its upper line in row 0. Its range
        // then ends before it begins, and the loop does nothing.
        const int lastRow = std::min(line.last.row, grids.getMaxRow());
        const int lastColumn = std::min(line.last.column, grids.getMaxColumn());
        for (int r = std::max(line.first.row, 1); r <= lastRow; ++r) {
            for (int c = std::max(line.first.column, 1); c <= lastColumn; ++c) {
                const ElementPtr& top = grids.at({r, c}).getTopElement();
                if (top && top->isJewelOrBomb())
                    infos.push_back({{top}, line.direction});
            }
        }
    }
    return infos;
}

// Where two lines cross, an element is pushed diagonally. Returns one record for each direction.
std::vector<ShakenInfo> shakeTogether(const ElementGrids& grids, const std::vector<ShakeLine>& lines) {
    const std::vector<ShakenInfo> single = shake(grids, lines);
    std::array<Direction, MAX_GRIDS> pushes{}; // 0: none
    const auto pushOf = [&](const ShakenInfo& info) -> Direction& {
        return pushes[grids.indexOf(info.elements.front()->getGrid())];
    };
    for (const ShakenInfo& info : single) {
        Direction& push = pushOf(info);
        push = push == Direction{} ? info.direction : mergeDirections(push, info.direction);
    }
    // Indexed by direction, whose values must lie from 1 to 8. Slot 0 means no push and is skipped
    // below.
    std::array<ElementList, 9> shaken;
    // An element at a crossing is in `single` twice. Taking its push out of the table the first
    // time keeps it from being listed again.
    for (const ShakenInfo& info : single)
        if (const Direction push = std::exchange(pushOf(info), Direction{}); push != Direction{})
            shaken[static_cast<size_t>(push)].push_back(info.elements.front());
    std::vector<ShakenInfo> infos;
    for (size_t direction = 1; direction < shaken.size(); ++direction)
        if (!shaken[direction].empty())
            infos.push_back({std::move(shaken[direction]), static_cast<Direction>(direction)});
    return infos;
}

// The edge of a square, whose cells are pushed outwards.
std::vector<ShakeLine> ring(GridPos centre, int reach) {
    // For centre (5, 5) and reach 2, these are rows 3 and 7 and columns 3 and 7, each from 3 to 7.
    // The corner (3, 3) lies on two of them and is pushed UP_LEFT.
    const auto [r, c] = centre;
    return {row(r - reach, UP, c - reach, c + reach), row(r + reach, DOWN, c - reach, c + reach),
            column(c - reach, LEFT, r - reach, r + reach), column(c + reach, RIGHT, r - reach, r + reach)};
}

} // namespace

std::vector<ShakenInfo> getShakenInfosByBomb(const ElementGrids& grids, const BaseElement& bomb) {
    const auto [r, c] = bomb.getGrid();
    switch (bomb.getType()) {
    case ElementType::ROW_BOMB:
        return shake(grids, {row(r - 1, UP), row(r + 1, DOWN)});
    case ElementType::COLUMN_BOMB:
        return shake(grids, {column(c - 1, LEFT), column(c + 1, RIGHT)});
    case ElementType::SURROUND_BOMB:
        return shakeTogether(grids, ring({r, c}, 2));
    default:
        return {};
    }
}

std::vector<ShakenInfo> getCombinationShakenInfos(const ElementGrids& grids, ClearInfoType type,
                                                  GridPos tapped) {
    const auto [r, c] = tapped;
    switch (type) {
    case ClearInfoType::ONE_ROW_ONE_COLUMN_BOMB:
        return shakeTogether(grids,
                             {row(r - 1, UP), row(r + 1, DOWN), column(c - 1, LEFT), column(c + 1, RIGHT)});
    case ClearInfoType::THREE_COLUMN_BOMB:
        // Two cells away from the tap, so the tapped column and its direct neighbours are left
        // out.
        return shake(grids, {column(c - 2, LEFT), column(c + 2, RIGHT)});
    case ClearInfoType::THREE_ROW_BOMB:
        return shake(grids, {row(r - 2, UP), row(r + 2, DOWN)});
    case ClearInfoType::FIVE_MULTIPLE_FIVE_BOMB:
        return shakeTogether(grids, ring({r, c}, 4));
    case ClearInfoType::THREE_ROW_THREE_COLUMN_BOMB:
        return shakeTogether(grids,
                             {column(c - 2, LEFT), column(c + 2, RIGHT), row(r - 2, UP), row(r + 2, DOWN)});
    default:
        return {};
    }
}
