#include "engine/graphics/screen.h"

#include "base/errors.h"
#include "engine/graphics/imageFile.h"
#include "engine/graphics/sdl/sdlCanvas.h"
#include "engine/graphics/statistics.h"
#include "engine/graphics/waitingDots.h"
#include "engine/stage/displayList.h"
#include "engine/stage/scene.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <limits>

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
    waitingFrames = isWaiting ? waitingFrames + 1 : 0;
    if (isWaiting)
        drawWaitingDots(*canvas, waitingFrames / 60.0);
    else
        stage.draw(*canvas);
    if (statistics)
        statistics->draw(*canvas, lastBatches);
    canvas->end();
    lastBatches = canvas->batches();
    device->show();
}

void Screen::renew() {
    if (device)
        device->renew();
}

double Screen::megabytes() const {
    return device ? device->megabytes() : 0;
}

void Screen::setStatistics(bool isShown) {
    statistics = isShown ? std::make_unique<Statistics>(*this) : nullptr;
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

Pixels Screen::read(const Picture& picture) const {
    if (!device || !picture.texture)
        return {};
    const Texture& from = *picture.texture;
    const Size size{std::round(picture.area.width * from.width),
                    std::round(picture.area.height * from.height)};
    const Picture covered{{}, picture.texture, picture.area, size, {0, 0, size.width, size.height}};
    Pixels pixels{static_cast<int>(size.width), static_cast<int>(size.height), {}, true};
    const SdlTexture target(device, pixels.width, pixels.height);
    canvas->begin(size, &target, 0);
    canvas->picture(covered, covered.covered, BLEND_NORMAL);
    pixels.bytes = canvas->endAndRead();
    return pixels;
}

double Screen::scale() const {
    if (!device)
        return std::numeric_limits<double>::infinity();
    const Size pixels = device->sizeInPixels();
    return std::min(pixels.width / DESIGN.width, pixels.height / DESIGN.height);
}

std::shared_ptr<Texture> Screen::makeTexture(Pixels pixels) const {
    if (!device)
        return std::make_shared<Texture>(pixels.width, pixels.height);
    require(pixels.width > 0 && pixels.height > 0 &&
                pixels.bytes.size() == size_t{4} * pixels.width * pixels.height,
            "A texture needs four bytes for each pixel");
    premultiply(pixels);
    return std::make_shared<SdlTexture>(device, std::move(pixels));
}

std::shared_ptr<Texture> Screen::makePage(int width, int height) const {
    if (!device)
        return std::make_shared<Texture>(width, height);
    return std::make_shared<SdlTexture>(device, width, height);
}
