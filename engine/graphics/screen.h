// What the player sees: the window, with the stage stretched over the whole of it.
//
// There need not be one. Without a window pictures know their size and nothing is drawn; a hidden screen
// draws on any machine, so that a test or a tool can look at the result.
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
    Size windowSize() const; // in points of the desktop, whose pixels may be finer

    // Draws the stage and shows it.
    void draw();
    // How many times the last frame sent triangles to the graphics card.
    int batches() const { return lastBatches; }

    // Frames a second, their time and their batches in a corner.
    void setStatistics(bool isShown);

    // Draws a node with all below it on a black ground of `size` points, without showing it. Nothing without
    // a screen.
    Pixels paint(const Node& root, Size size = DESIGN, double pixelsPerPoint = 1);
    // Writes the stage as it stands into a PNG file. Answers whether it could.
    bool save(const std::string& path, double pixelsPerPoint = 1);

    // The pixels that a picture covers, with their colours times their opacity. Nothing without a screen.
    Pixels read(const Picture& picture) const;

    // Pixels a point; without a window as fine as can be.
    double scale() const;
    // Whether a texture of that fineness has to have smaller copies, or its edges would glitter.
    bool isShownSmaller(double pixelsPerPoint) const { return pixelsPerPoint > 1.6 * scale(); }
    // `pixelsPerPoint` says how large the pixels will be shown.
    std::shared_ptr<Texture> makeTexture(Pixels pixels, double pixelsPerPoint = 1) const;
    // A clear one, to be pasted on.
    std::shared_ptr<Texture> makePage(int width, int height) const;

private:
    const Stage& stage;
    std::shared_ptr<Device> device;
    std::unique_ptr<SdlCanvas> canvas;
    std::unique_ptr<Statistics> statistics; // while they are shown
    int lastBatches = 0;
};
