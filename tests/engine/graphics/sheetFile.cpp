#include "engine/graphics/sheetFile.h"

#include <gtest/gtest.h>

namespace {

SheetFile greySheet(int width, int height, const std::vector<uint8_t>& shades) {
    SheetFile sheet{"grey", 2, {{"frame", {2, 0, 1, 2}, {4, 2}, {8, 4}}}, {width, height, {}, true}};
    for (const uint8_t shade : shades)
        sheet.image.bytes.insert(sheet.image.bytes.end(), {shade, shade, shade, 255});
    return sheet;
}

std::vector<int> shadesOf(const SheetFile& sheet) {
    std::vector<int> shades;
    for (size_t i = 0; i < sheet.image.bytes.size(); i += 4) {
        shades.push_back(sheet.image.bytes[i]);
        EXPECT_EQ(sheet.image.bytes[i + 3], 255);
    }
    return shades;
}

} // namespace

TEST(SheetFile, AScreenGetsNoMorePixelsThanItShowsAndInTheSamePlaces) {
    const std::vector<uint8_t> shades{10, 20, 200, 30, 40, 200};
    SheetFile sheet = greySheet(3, 2, shades);
    fitToScreen(sheet, 1.9);
    EXPECT_EQ(sheet.image.width, 3) << "nearly as many";

    fitToScreen(sheet, 1);
    EXPECT_EQ(sheet.pixelsPerPoint, 1);
    EXPECT_EQ(sheet.image.width, 2);
    EXPECT_EQ(sheet.image.height, 1);
    EXPECT_EQ(shadesOf(sheet), (std::vector<int>{25, 200}));
    EXPECT_EQ(sheet.frames[0].place, (Rect{1, 0, 0.5, 1}));
    EXPECT_EQ(sheet.frames[0].cut, (Vec2{2, 1}));
    EXPECT_EQ(sheet.frames[0].fullSize, (Size{4, 2}));

    sheet = greySheet(4, 1, {0, 90, 90, 30});
    fitToScreen(sheet, 1.5); // each new pixel covers one and a third
    EXPECT_EQ(shadesOf(sheet), (std::vector<int>{23, 90, 45}));
    EXPECT_EQ(sheet.frames[0].place, (Rect{1.5, 0, 0.75, 1.5}));
}

TEST(SheetFile, SmallerPixelsKeepEachColourAndTheOpacityUpToTheLastRow) {
    SheetFile sheet{"colours", 2, {}, {3, 3, {}, true}};
    for (const uint8_t opacity : {0, 100, 255, 0, 200, 255, 40, 80, 255}) // three rows
        for (const int part : {1, 2, 4, 1})
            sheet.image.bytes.push_back(static_cast<uint8_t>(opacity / part));
    fitToScreen(sheet, 1);
    EXPECT_EQ(sheet.image.bytes,
              (std::vector<uint8_t>{75, 38, 19, 75, 255, 127, 63, 255, 60, 30, 15, 60, 255, 127, 63, 255}));
}
