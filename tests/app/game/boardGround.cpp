#include "app/game/boardGround.h"

#include <gmock/gmock.h>

#include <map>

namespace {

// How many pieces of each picture lie at a cell.
std::map<std::string, int> piecesAt(const std::vector<GroundPiece>& ground, GridPos grid) {
    std::map<std::string, int> found;
    for (const GroundPiece& piece : ground) {
        if (piece.grid == grid) {
            const std::string name(piece.picture);
            ++found[name.substr(name.rfind('/') + 1)];
        }
    }
    return found;
}

using Pieces = std::map<std::string, int>;

} // namespace

TEST(BoardGround, AFullBoardHasPlainSidesAndFourCorners) {
    const auto ground = layOutGround(9, 9, [](GridPos) { return false; });
    EXPECT_EQ(piecesAt(ground, {1, 1}), (Pieces{{"grid_0.png", 1}}));
    EXPECT_EQ(piecesAt(ground, {1, 2}), (Pieces{{"grid_1.png", 1}}));
    EXPECT_EQ(piecesAt(ground, {0, 1}), (Pieces{{"border_corner_outer.png", 1}, {"border_line_80.png", 1}}));
    EXPECT_EQ(piecesAt(ground, {10, 5}), (Pieces{{"border_line_80.png", 1}}));
    EXPECT_EQ(piecesAt(ground, {5, 0}), (Pieces{{"border_line_80.png", 1}}));
    EXPECT_EQ(piecesAt(ground, {0, 0}), Pieces());
    EXPECT_EQ(ground.size(), 81u + 4 + 36);
}

TEST(BoardGround, AHoleIsFramedFromInside) {
    const auto ground = layOutGround(3, 3, [](GridPos grid) { return grid == GridPos{2, 2}; });
    EXPECT_EQ(piecesAt(ground, {2, 2}),
              (Pieces{{"border_corner_inner.png", 4}, {"border_line_60_inner.png", 4}}));
}
