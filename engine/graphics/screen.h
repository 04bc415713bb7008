// What the player sees: the window, over which the stage is stretched.
//
// It is optional. Without a window, pictures know their size, but nothing is drawn. A hidden screen draws on
// any machine, so that tests and tools can look at the result.
#pragma once

#include "engine/graphics/picture.h"

#include <memory>
#include <string>

class Device;
class Node;
class SdlCanvas;
class Stage;
class Statistics;

enum class ScreenKind { NONE, HIDDEN, WINDOW };

class Screen {
public:
    static constexpr Size DESIGN{720, 1280}; // points

    Screen(ScreenKind kind, const std::string& title, const Stage& stage);
    ~Screen();

    bool isDrawn() const { return device != nullptr; }
    Size windowSize() const; // in points of the desktop, which may consist of several pixels

    // Draws the stage and shows it.
    void draw();
    // Begins anew after the system has taken the graphics away. Textures from `makePage` are empty then.
    void renew();
    // While the stage can't be drawn, the game pauses, and moving dots show that it works.
    bool isWaiting = false;
    // How many batches of triangles were sent to the graphics card for the last frame.
    int batches() const { return lastBatches; }
    double megabytes() const; // of all textures

    // Shows the frames per second, their time and their batches in a corner.
    void setStatistics(bool isShown);

    // Draws a node with everything below it on a black background of `size` points, without showing it. Empty
    // without a screen.
    Pixels paint(const Node& root, Size size = DESIGN, double pixelsPerPoint = 1);
    // Writes the current stage into a PNG file. Returns whether that was possible.
    bool save(const std::string& path, double pixelsPerPoint = 1);

    // The pixels of a picture, premultiplied. Empty without a screen.
    Pixels read(const Picture& picture) const;

    // Pixels for each point, in the direction in which the stage is stretched less: a tall phone is no finer
    // than a short one of the same width. Without a window, the highest useful number.
    double scale() const;
    // For pixels that come from no file.
    std::shared_ptr<Texture> makeTexture(Pixels pixels) const;
    // An empty texture, into which pixels can be pasted.
    std::shared_ptr<Texture> makePage(int width, int height) const;

private:
    const Stage& stage;
    std::shared_ptr<Device> device;
    std::unique_ptr<SdlCanvas> canvas;
    std::unique_ptr<Statistics> statistics; // null while they aren't shown
    int lastBatches = 0;
    int waitingFrames = 0;
};
