#include "engine/graphics/screen.h"

#include "engine/core/errors.h"
#include "engine/graphics/imageFile.h"
#include "engine/graphics/sdl/sdlCanvas.h"
#include "engine/stage/displayList.h"
#include "engine/stage/scene.h"

#include <SDL.h>

#include <cmath>

Screen::Screen(ScreenKind kind, const std::string& title, const Stage& shownStage) : stage(shownStage) {
    if (kind == ScreenKind::NONE)
        return;
    device = std::make_shared<Device>(title, DESIGN, kind == ScreenKind::HIDDEN);
    canvas = std::make_unique<SdlCanvas>(device);
}

Screen::~Screen() = default;

Size Screen::windowSize() const {
    return device ? device->windowSize() : DESIGN;
}

void Screen::draw() {
    if (!device)
        return;
    canvas->begin(DESIGN);
    stage.draw(*canvas);
    canvas->end();
    lastBatches = canvas->batches();
    device->show();
}

Pixels Screen::paint(const Node& root, Size size, double pixelsPerPoint) {
    if (!device)
        return {};
    Pixels pixels{static_cast<int>(std::ceil(size.width * pixelsPerPoint)),
                  static_cast<int>(std::ceil(size.height * pixelsPerPoint)),
                  {}};
    const SdlTexture target(device, pixels.width, pixels.height);
    canvas->begin(size, &target);
    DisplayList(root).draw(*canvas);
    pixels.bytes = canvas->endAndRead();
    return pixels;
}

bool Screen::save(const std::string& path, double pixelsPerPoint) {
    return device && stage.running() && writePng(paint(*stage.running(), DESIGN, pixelsPerPoint), path);
}

std::shared_ptr<const Texture> Screen::makeTexture(Pixels pixels) const {
    require(pixels.width > 0 && pixels.height > 0 &&
                pixels.bytes.size() == size_t{4} * pixels.width * pixels.height,
            "A texture needs four bytes for each pixel");
    if (!device)
        return std::make_shared<Texture>(pixels.width, pixels.height);
    premultiply(pixels);
    return std::make_shared<SdlTexture>(device, pixels);
}
