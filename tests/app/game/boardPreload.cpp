#include "app/game/animationUtils.h"
#include "app/game/levels/levelReader.h"
#include "bench/loadBoard.h"
#include "engine/files/files.h"
#include "engine/graphics/pictures.h"
#include "tests/app/game/shownBoard.h"

#include <filesystem>

namespace {

class BoardPreloadTest : public ShownBoardTest {
protected:
    // Sheets and single pictures.
    std::set<std::string> loadedPictures() {
        std::set<std::string> loaded;
        for (const auto& entry :
             std::filesystem::recursive_directory_iterator(machine.files.assets / "res")) {
            const std::string file = entry.path().lexically_relative(machine.files.assets / "res");
            if (file.ends_with(".webp") && machine.pictures.isLoaded(file))
                loaded.insert(file);
        }
        return loaded;
    }
};

} // namespace

// The first blast must not have to wait for the disk.
TEST_F(BoardPreloadTest, ALevelInPlayLoadsNoPictures) {
    frameSeconds = 0.05;
    const std::filesystem::path folder = std::filesystem::absolute("tests/app/game/showBoards");
    for (const std::string& file : machine.files.list(folder)) {
        if (!file.ends_with(".json"))
            continue;
        SCOPED_TRACE(file);
        const auto design = readLevelDesign(*machine.files.read(folder / file), file).design;
        ASSERT_NE(design, nullptr);
        if (view)
            std::exchange(view, nullptr)->removeFromParent();
        animationUtils().clearAnimation(); // it would keep the pictures of the board before
        machine.pictures.releaseUnused();
        loadBoard(*design);
        const std::set<std::string> before = loadedPictures();
        ASSERT_GT(before.size(), 20u);
        open(LevelSetup{design});
        playRandomTaps(60);
        std::set<std::string> late = loadedPictures();
        for (const std::string& known : before)
            late.erase(known);
        EXPECT_THAT(late, testing::IsEmpty());
    }
}
