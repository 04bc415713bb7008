#include "engine/graphics/sheetFile.h"

#include <gtest/gtest.h>

TEST(SheetFile, ACoarseScreenGetsHalfOfThePixelsInTheSamePlaces) {
    const auto grey = [](uint8_t shade) { return std::vector<uint8_t>{shade, shade, shade, 255}; };
    SheetFile sheet{"odd", 2, {{"frame", {2, 0, 1, 2}, {4, 2}, {8, 4}}}, {3, 2, {}, true}};
    for (const int shade : {10, 20, 200, 30, 40, 200}) {
        const auto pixel = grey(static_cast<uint8_t>(shade));
        sheet.image.bytes.insert(sheet.image.bytes.end(), pixel.begin(), pixel.end());
    }
    fitToScreen(sheet, 1.5);
    EXPECT_EQ(sheet.image.width, 3) << "fine enough for them";

    fitToScreen(sheet, 1);
    EXPECT_EQ(sheet.pixelsPerPoint, 1);
    EXPECT_EQ(sheet.image.width, 2);
    EXPECT_EQ(sheet.image.height, 1);
    EXPECT_EQ(sheet.image.bytes, (std::vector<uint8_t>{25, 25, 25, 255, 200, 200, 200, 255}));
    EXPECT_EQ(sheet.frames[0].place, (Rect{1, 0, 0.5, 1}));
    EXPECT_EQ(sheet.frames[0].cut, (Vec2{2, 1}));
    EXPECT_EQ(sheet.frames[0].fullSize, (Size{4, 2}));
}
