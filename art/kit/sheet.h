#pragma once

#include "art/kit/canvas.h"
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

// Pixels of a picture, from its top left.
struct Box {
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
};
// The smallest that holds every pixel that isn't clear; never empty.
Box visibleBox(cairo_surface_t* surface);

// Pictures that share one file, so that the game draws them in one go. Written when the sheet ends:
//
//     Sheet sheet(folder, "gameEffect/element/element");
//     sheet.add("gameEffect/element/ball.png", 78, 78, [](Canvas& canvas) { paintBall(canvas); });
class Sheet {
public:
    using Painter = std::function<void(Canvas&)>;

    // `name` is the file without its ending. Pieces of the board are drawn at 2 pixels a point.
    Sheet(std::filesystem::path folder, std::string name, double pixelsPerPoint = 2);
    ~Sheet();
    Sheet(const Sheet&) = delete;
    Sheet& operator=(const Sheet&) = delete;

    // A frame of the given size in points. Empty edges are cut off in the file and counted in by the game.
    void add(const std::string& frame, double width, double height, const Painter& painter);
    // A run of frames, named prefix + number + ".png" with at least `digits` digits. The painter gets the
    // time from 0 (first frame) to 1 (last).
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

// A picture that stands alone under its own name, such as "icon/item/tili.png".
void savePicture(const std::filesystem::path& folder, const std::string& name, double width, double height,
                 const Sheet::Painter& painter, double pixelsPerPoint = 2);
