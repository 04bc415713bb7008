/*
 * Checks which pictures layOutGround puts at each cell, and that the painted tiles leave no gaps.
 * Two tests count the pieces at chosen cells by file name. The last one builds sprites from the
 * pieces above a white layer, paints them at several scales and looks for white between them.
 */
#include "app/game/boardGround.h"

#include "engine/graphics/colorLayer.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/sprite.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

#include <map>

namespace {

// The pictures at a cell, and how often each is used.
std::map<std::string, int> piecesAt(const std::vector<GroundPiece>& ground, GridPos grid) {
    std::map<std::string, int> found;
    for (const GroundPiece& piece : ground) {
        if (piece.grid == grid) {
            const std::string name(piece.picture);
            // Only the file name is kept, without its folders. A name that is new to the map
            // starts at 0.
            ++found[name.substr(name.rfind('/') + 1)];
        }
    }
    return found;
}

using Pieces = std::map<std::string, int>;

// Painting needs a screen, so this fixture asks for a hidden one.
class ShownGroundTest : public GameTest {
protected:
    ShownGroundTest() : GameTest(Engine::Settings{.screen = ScreenKind::HIDDEN}) {}
};

} // namespace

TEST(BoardGround, AFullBoardHasPlainSidesAndFourCorners) {
    const auto ground = layOutGround(9, 9, [](GridPos) { return false; });
    EXPECT_EQ(piecesAt(ground, {1, 1}), (Pieces{{"grid_0.png", 1}}));
    EXPECT_EQ(piecesAt(ground, {1, 2}), (Pieces{{"grid_1.png", 1}}));
    // Borders belong to the cells just outside the board, in rows and columns 0 and 10. The corner
    // piece hangs on {0, 1}, which is why {0, 0} has none.
    EXPECT_EQ(piecesAt(ground, {0, 1}), (Pieces{{"border_corner_outer.png", 1}, {"border_line_80.png", 1}}));
    EXPECT_EQ(piecesAt(ground, {10, 5}), (Pieces{{"border_line_80.png", 1}}));
    EXPECT_EQ(piecesAt(ground, {5, 0}), (Pieces{{"border_line_80.png", 1}}));
    EXPECT_EQ(piecesAt(ground, {0, 0}), Pieces());
    // 81 tiles, 4 corners, and 9 lines on each of the 4 sides.
    EXPECT_EQ(ground.size(), 81u + 4 + 36);
}

TEST(BoardGround, AHoleIsFramedFromInside) {
    // Only the middle cell is a hole. It gets no tile, but all of its frame.
    const auto ground = layOutGround(3, 3, [](GridPos grid) { return grid == GridPos{2, 2}; });
    EXPECT_EQ(piecesAt(ground, {2, 2}),
              (Pieces{{"border_corner_inner.png", 4}, {"border_line_60_inner.png", 4}}));
}

TEST_F(ShownGroundTest, NothingShinesThroughBetweenTilesOnAnyWindow) {
    constexpr double cell = 78;
    const auto root = std::make_shared<Node>();
    // White lies underneath, so a gap between tiles shows up as a light pixel.
    root->add(std::make_shared<ColorLayer>(WHITE, 255, Size{3 * cell, 3 * cell}));
    for (const GroundPiece& piece : layOutGround(3, 3, [](GridPos) { return false; })) {
        Sprite* const sprite = root->add(std::make_shared<Sprite>(piece.picture));
        // Rows count from the top but y grows upwards: the centre of cell {1, 1} is at (0.5, 2.5)
        // * 78 = (39, 195), before the offset of the piece.
        sprite->setPosition(Vec2{piece.grid.column - 0.5, 3.5 - piece.grid.row} * cell + piece.offset);
        sprite->setRotation(piece.rotation);
    }
    // With most of these scales a tile isn't a whole number of pixels wide: 78 * 0.37 is 28.86.
    // Edges then fall inside a pixel, where a gap would appear.
    for (const double scale : {0.37, 0.5, 0.73, 1.0, 1.37, 2.0}) {
        const Pixels shown = machine.screen.paint(*root, {3 * cell, 3 * cell}, scale);
        int lightest = 0;
        const int margin = static_cast<int>(cell / 4 * scale); // the bright edge isn't checked
        // A pixel has four bytes. The first is enough, as white is bright in each channel.
        for (int y = margin; y < shown.height - margin; ++y)
            for (int x = margin; x < shown.width - margin; ++x)
                lightest =
                    std::max<int>(lightest, shown.bytes[(size_t{4} * shown.width) * y + size_t{4} * x]);
        EXPECT_LT(lightest, 80) << "at " << scale << " pixels a point";
    }
}
