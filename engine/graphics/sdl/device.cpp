#include "engine/graphics/sdl/device.h"

#include <SDL.h>

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

namespace {

[[noreturn]] void fail(const std::string& what) {
    throw std::runtime_error(fmt::format("{}: {}", what, SDL_GetError()));
}

// The largest window with the design's shape that fits on the desktop, with some space around it.
Size fitDesktop(Size designSize) {
    SDL_Rect desktop{0, 0, 0, 0};
    if (SDL_GetDisplayUsableBounds(0, &desktop) != 0 || desktop.h <= 0)
        return designSize;
    const double scale = 0.92 * std::min(desktop.w / designSize.width, desktop.h / designSize.height);
    return {designSize.width * scale, designSize.height * scale};
}

} // namespace

Device::Device(const std::string& title, Size designSize, bool isHidden) {
    if (isHidden)
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    const int started = SDL_InitSubSystem(SDL_INIT_VIDEO);
    if (isHidden)
        SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    if (started != 0)
        fail("No display");

    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");       // otherwise each touch would also count as a mouse
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1"); // otherwise the back key would also leave the game
    SDL_SetHint(SDL_HINT_ORIENTATIONS,
                "Portrait"); // otherwise the stage would be stretched on a turned phone
    const Size size = isHidden ? designSize : fitDesktop(designSize);
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              static_cast<int>(size.width), static_cast<int>(size.height),
                              SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (window)
        openRenderer();
    if (!renderer) {
        const std::string reason = SDL_GetError();
        if (window)
            SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw std::runtime_error("No window to draw in: " + reason);
    }
}

Device::~Device() {
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Device::openRenderer() {
    renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE);
}

void Device::renew() {
    SDL_DestroyRenderer(renderer); // its textures end with it
    openRenderer();
    if (!renderer)
        fail("Can't draw in the window any more");
    for (SdlTexture* const texture : textures)
        texture->open();
}

double Device::megabytes() const {
    double pixels = 0;
    for (const SdlTexture* const texture : textures)
        pixels += double{1} * texture->width * texture->height;
    return pixels * 4 / 1e6;
}

Size Device::windowSize() const {
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    return {static_cast<double>(width), static_cast<double>(height)};
}

Size Device::sizeInPixels() const {
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(renderer, &width, &height);
    return {static_cast<double>(width), static_cast<double>(height)};
}

void Device::show() {
    SDL_RenderPresent(renderer);
}

SdlTexture::SdlTexture(std::shared_ptr<Device> textureDevice, int textureWidth, int textureHeight)
    : Texture(textureWidth, textureHeight),
      device(std::move(textureDevice)) {
    open();
    device->textures.insert(this);
}

SdlTexture::SdlTexture(std::shared_ptr<Device> textureDevice, Pixels pixels)
    : Texture(pixels.width, pixels.height),
      device(std::move(textureDevice)),
      kept(std::move(pixels)) {
    open();
    device->textures.insert(this);
}

SdlTexture::~SdlTexture() {
    device->textures.erase(this);
    SDL_DestroyTexture(texture);
}

void SdlTexture::open() {
    const bool isKept = !kept.bytes.empty();
    SDL_Renderer* const renderer = device->renderer;
    texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32,
                                isKept ? SDL_TEXTUREACCESS_STATIC : SDL_TEXTUREACCESS_TARGET, width, height);
    if (!texture)
        fail(fmt::format("No texture of {} x {}", width, height));
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    if (isKept)
        return paste(0, 0, kept);
    SDL_Texture* const before = SDL_GetRenderTarget(renderer);
    SDL_SetRenderTarget(renderer, texture);
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 0);
    SDL_RenderClear(renderer);
    SDL_SetRenderTarget(renderer, before);
}

void SdlTexture::paste(int x, int y, const Pixels& pixels) {
    const SDL_Rect place{x, y, pixels.width, pixels.height};
    SDL_UpdateTexture(texture, &place, pixels.bytes.data(), pixels.width * 4);
}
