#pragma once

#include "art/kit/canvas.h"
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

// An area of a picture, in pixels from the upper left corner.
struct Box {
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
};
// The smallest area that contains all visible pixels. It is never empty.
Box visibleBox(cairo_surface_t* surface);

// Several pictures in one file, so that the game can draw them in one batch. The file is written by the
// destructor:
//
//     Sheet sheet(folder, "gameEffect/element/element");
//     sheet.add("gameEffect/element/ball.png", 78, 78, [](Canvas& canvas) { paintBall(canvas); });
class Sheet {
public:
    using Painter = std::function<void(Canvas&)>;

    // `name` is the file's name without its ending. Pieces of the board have 2 pixels for each point.
    Sheet(std::filesystem::path folder, std::string name, double pixelsPerPoint = 2);
    ~Sheet();
    Sheet(const Sheet&) = delete;
    Sheet& operator=(const Sheet&) = delete;

    // Adds a frame. The size is in points. Empty edges are cut off in the file, but the game still counts
    // them.
    void add(const std::string& frame, double width, double height, const Painter& painter);
    // Adds several frames with the names prefix + number + ".png". The number has at least `digits` digits.
    // The painter gets a time from 0 for the first frame to 1 for the last.
    void addRun(const std::string& prefix, int digits, int first, int last, double width, double height,
                const std::function<void(Canvas&, double time)>& painter);

private:
    struct Frame;
    static bool isWhole(const Frame& frame);
    void write();

    std::filesystem::path folder;
    std::string name;
    double scale;
    std::vector<Frame> frames;
};

// Saves a single picture in a file of its own, such as "icon/item/large/tili.png".
void savePicture(const std::filesystem::path& folder, const std::string& name, double width, double height,
                 const Sheet::Painter& painter, double pixelsPerPoint = 2);
