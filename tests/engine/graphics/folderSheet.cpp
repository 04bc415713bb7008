#include "engine/graphics/pictures.h"

#include "engine/files/files.h"
#include "engine/graphics/imageFile.h"
#include "tests/engine/engineTest.h"

#include <fstream>

namespace {

TEST_F(EngineTest, APictureIsFoundInTheSheetOfItsFolder) {
    std::filesystem::create_directories(playerFolder / "ui/common");
    writePng({8, 4, std::vector<uint8_t>(8 * 4 * 4, 255)}, (playerFolder / "ui/common/common.png").string());
    std::ofstream(playerFolder / "ui/common/common.sheet.json")
        << R"({"scale": 2, "frames": {"ui/common/close.png": [0, 0, 4, 4]}})";
    machine.files.searchFirst(playerFolder.path);
    const PicturePtr close = machine.pictures.find("ui/common/close.png");
    ASSERT_TRUE(close);
    EXPECT_EQ(close->size.width, 2);
    EXPECT_FALSE(machine.pictures.find("ui/common/open.png"));
    EXPECT_FALSE(machine.pictures.find("close.png"));
}

} // namespace
