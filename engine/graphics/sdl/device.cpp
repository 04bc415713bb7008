#include "engine/graphics/sdl/device.h"

#include <SDL.h>
#include <SDL_opengles2.h>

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

// Scales the pixels to half their width and height.
Pixels halved(const Pixels& whole) {
    Pixels half{std::max(whole.width / 2, 1), std::max(whole.height / 2, 1), {}, true};
    half.bytes.resize(size_t{4} * half.width * half.height);
    const size_t right = whole.width > 1 ? 4 : 0, below = whole.height > 1 ? size_t{4} * whole.width : 0;
    for (int y = 0; y < half.height; ++y) {
        const uint8_t* from = &whole.bytes[size_t{8} * whole.width * y];
        uint8_t* to = &half.bytes[size_t{4} * half.width * y];
        for (int x = 0; x < half.width; ++x, from += 8, to += 4)
            for (int channel = 0; channel < 4; ++channel)
                to[channel] =
                    static_cast<uint8_t>((from[channel] + from[channel + right] + from[channel + below] +
                                          from[channel + below + right] + 2) /
                                         4);
    }
    return half;
}

// Adds smaller copies of a texture. The graphics card needs them when a fine picture is shown much smaller;
// its edges would glitter otherwise. SDL can't do this, and with some drivers it takes longer than reading
// the picture.
void addSmallerCopies(SDL_Texture* texture, const Pixels& pixels) {
    using SetParameter = void (*)(GLenum, GLenum, GLint);
    using AddCopy = void (*)(GLenum, GLint, GLint, GLsizei, GLsizei, GLint, GLenum, GLenum, const void*);
    const auto setParameter = reinterpret_cast<SetParameter>(SDL_GL_GetProcAddress("glTexParameteri"));
    const auto addCopy = reinterpret_cast<AddCopy>(SDL_GL_GetProcAddress("glTexImage2D"));
    if (!setParameter || !addCopy || !SDL_GL_ExtensionSupported("GL_OES_texture_npot") ||
        SDL_GL_BindTexture(texture, nullptr, nullptr) != 0)
        return;
    Pixels copy;
    const Pixels* last = &pixels;
    for (int level = 1; last->width > 1 || last->height > 1; ++level, last = &copy) {
        copy = halved(*last);
        addCopy(GL_TEXTURE_2D, level, GL_RGBA, copy.width, copy.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                copy.bytes.data());
    }
    setParameter(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    SDL_GL_UnbindTexture(texture);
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
        pixels += double{1} * texture->width * texture->height * (texture->hasSmallerCopies ? 4.0 / 3 : 1);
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

SdlTexture::SdlTexture(std::shared_ptr<Device> textureDevice, Pixels pixels, bool smallerCopies)
    : Texture(pixels.width, pixels.height),
      device(std::move(textureDevice)),
      hasSmallerCopies(smallerCopies),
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
    if (hasSmallerCopies)
        addSmallerCopies(texture, pixels);
}
