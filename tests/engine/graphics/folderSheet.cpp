/*
 * Checks how Pictures finds a picture by name: in the sheet of its folder, as a file of its own,
 * or in the folder of a language. The tests write small PNG files into the player's folder and
 * search it first. The size of a picture then tells which file it came from.
 */
#include "engine/graphics/pictures.h"

#include "engine/files/files.h"
#include "engine/graphics/imageFile.h"
#include "tests/engine/engineTest.h"

#include <fstream>

namespace {

TEST_F(EngineTest, APictureIsFoundInTheSheetOfItsFolder) {
    std::filesystem::create_directories(playerFolder / "ui/common");
    writePng({8, 4, std::vector<uint8_t>(8 * 4 * 4, 255)}, (playerFolder / "ui/common/common.png").string());
    // The sheet is named after its folder, and its frames bear full names. The frame is 4 pixels
    // wide, which at scale 2 gives the width of 2 expected below.
    std::ofstream(playerFolder / "ui/common/common.sheet.json")
        << R"({"scale": 2, "frames": {"ui/common/close.png": [0, 0, 4, 4]}})";
    machine.files.searchFirst(playerFolder.path);
    const PicturePtr close = machine.pictures.find("ui/common/close.png");
    ASSERT_TRUE(close);
    EXPECT_EQ(close->size.width, 2);
    // Written after the sheet was first used, so a sheet that lacks a name must not hide a file of
    // that name.
    writePng({6, 6, std::vector<uint8_t>(6 * 6 * 4, 255)}, (playerFolder / "ui/common/new.png").string());
    EXPECT_TRUE(machine.pictures.find("ui/common/new.png")) << "an update has added it beside the sheet";
    EXPECT_FALSE(machine.pictures.find("ui/common/open.png"));
    // The name without its folder isn't enough, although the sheet with this picture is already
    // known.
    EXPECT_FALSE(machine.pictures.find("close.png"));
}

TEST_F(EngineTest, APictureThatWasLetGoIsFoundAgainWhateverItsKind) {
    // Both files get PNG bytes, so "ground.jpg" can be read only if its content counts and not its
    // ending.
    for (const std::string name : {"sky.png", "ground.jpg"}) {
        writePng({2, 1, std::vector<uint8_t>(8, 255)}, (playerFolder / name).string());
        machine.files.searchFirst(playerFolder.path);
        ASSERT_TRUE(machine.pictures.find(name)) << name;
        // The test keeps no pointer to the picture, so it may be let go here, and the next find
        // has to load it afresh.
        machine.pictures.releaseUnused();
        EXPECT_TRUE(machine.pictures.find(name)) << name;
    }
}

TEST_F(EngineTest, PicturesWithWordsFollowTheLanguage) {
    std::filesystem::create_directories(playerFolder / "chinese/words");
    std::filesystem::create_directories(playerFolder / "words");
    // Each file gets a width of its own, by which the checks below recognise it.
    const auto draw = [this](const std::string& name, int width) {
        const auto bytes = std::vector<uint8_t>(static_cast<size_t>(width) * 4, 255);
        writePng({width, 1, bytes}, (playerFolder / name).string());
    };
    draw("words/win.png", 7);
    draw("chinese/words/win.png", 2);
    draw("words/star.png", 5);
    machine.files.searchFirst(playerFolder.path);
    const auto width = [this](const char* name) { return machine.pictures.get(name)->size.width; };
    EXPECT_EQ(width("words/win.png"), 7);
    // The picture was already loaded under the same name, so this one must not be handed out again
    // for another language.
    machine.pictures.language = "chinese";
    EXPECT_EQ(width("words/win.png"), 2);
    // A picture missing from the folder of the language is taken from the usual place.
    EXPECT_EQ(width("words/star.png"), 5) << "it has no words";
    machine.pictures.language.clear();
    EXPECT_EQ(width("words/win.png"), 7);
}

} // namespace
