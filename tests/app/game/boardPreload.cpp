/*
 * Checks that a board loaded in advance needs no more pictures once it is played.
 * expectNothingIsLoadedLate loads a level, notes the loaded pictures, plays and compares. One test
 * does so with stored levels and random taps, the other with a small drawn board.
 */
#include "app/game/levels/levelReader.h"
#include "bench/loadBoard.h"
#include "tests/app/game/shownBoard.h"
#include "tests/app/loadedPictures.h"

namespace {

// The first blast must not have to wait for the disk.
class BoardPreloadTest : public ShownBoardTest {
protected:
    void expectNothingIsLoadedLate(const LevelSetup& level, const std::function<void()>& play) {
        frameSeconds = 0.05;
        if (view)
            std::exchange(view, nullptr)->removeFromParent();
        animationUtils().clearAnimation(); // these hold the sheets of the last board
        // Releases only what nobody uses, so the old view and the animations have to go first. A
        // picture left from the last board would hide that loadBoard had missed it.
        machine.pictures.releaseUnused();
        loadBoard(*level.design);
        // Taken before open(), so a picture that is loaded while the view is built counts as late
        // too.
        const std::set<std::string> before = loadedPictures();
        // A failed ASSERT leaves only this function; the loop over the files goes on.
        ASSERT_GT(before.size(), 20u);
        open(level);
        play();
        EXPECT_THAT(loadedSince(before), testing::IsEmpty());
    }
};

} // namespace

TEST_F(BoardPreloadTest, ALevelInPlayLoadsNoPictures) {
    const std::filesystem::path folder = std::filesystem::absolute("tests/app/game/showBoards");
    for (const std::string& file : machine.files.list(folder)) {
        if (!file.ends_with(".json"))
            continue;
        SCOPED_TRACE(file);
        const auto design = readLevelDesign(*machine.files.read(folder / file), file).design;
        ASSERT_NE(design, nullptr);
        expectNothingIsLoadedLate(LevelSetup{design}, [this] { playRandomTaps(60); });
    }
}

// These colours aren't among those that the level draws.
TEST_F(BoardPreloadTest, NeitherDoesTheFirstBombOfAColourThatOnlyStandsOnTheBoard) {
    const LevelSetup level = drawLevel({"K K K K K", "P P P P P", "R R R R R"}, {},
                                       [](LevelDesign& design) { design.colors = {RED}; });
    expectNothingIsLoadedLate(level, [this] {
        // From the top down: nothing falls into the emptied row 1, so row 2 still has its five
        // purple jewels for the second tap.
        for (const int row : {1, 2}) {
            tap(row, 1);
            finishMove();
        }
    });
}
