// A sheet as it lies on the disk: an image `x.png` and the places of its frames in `x.sheet.json`:
//
//     {"scale": 2, "frames": {"ball.png": [x, y, width, height],
//                             "pig.png": [x, y, width, height, left, top, fullWidth, fullHeight]}}
//
// All in pixels from the top left; `scale` is the pixels a point. The second form is a picture whose empty
// edges were cut off. An image without such a table is one picture at one pixel a point.
#pragma once

#include "engine/graphics/picture.h"

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

class Files;

// Where the two files of a sheet lie. Found on the main thread, read on any.
struct SheetPlace {
    std::string name; // without an ending
    std::filesystem::path image;
    std::optional<std::filesystem::path> table;
};

struct SheetFile {
    struct Frame {
        std::string name;
        Rect place;    // in the image, in pixels
        Vec2 cut;      // what was cut off at the left and at the top
        Size fullSize; // with the empty edges
    };

    std::string name;
    double pixelsPerPoint = 1;
    std::vector<Frame> frames;
    Pixels image;
};

// The name may carry any ending, as in the game's tables: "ui/shop.plist", "icon/bottle.png".
std::optional<SheetPlace> findSheet(const Files& files, std::string_view name);

// Throws std::runtime_error that names the file and the fault.
SheetFile readSheet(const Files& files, const SheetPlace& place);

// Takes pixels away that a coarse screen can't show, of a premultiplied image. That may be done on any
// thread, while smaller copies of a texture hold up the picture. `screenScale` is the pixels a point of the
// screen.
void fitToScreen(SheetFile& sheet, double screenScale);
