#include "engine/graphics/imageFile.h"

#include <SDL_image.h>

#include <cstring>

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

} // namespace

std::optional<Pixels> decodeImage(const std::string& bytes) {
    SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    const Surface decoded(source ? IMG_Load_RW(source, 1) : nullptr, &SDL_FreeSurface);
    if (!decoded)
        return std::nullopt;
    const bool isReady = decoded->format->format == SDL_PIXELFORMAT_RGBA32;
    const Surface converted(isReady ? nullptr
                                    : SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, 0),
                            &SDL_FreeSurface);
    const SDL_Surface* surface = isReady ? decoded.get() : converted.get();
    if (!surface)
        return std::nullopt;

    const size_t rowLength = size_t{4} * surface->w;
    Pixels pixels{surface->w, surface->h, std::vector<uint8_t>(rowLength * surface->h)};
    for (int row = 0; row < surface->h; ++row)
        std::memcpy(pixels.bytes.data() + rowLength * row,
                    static_cast<const uint8_t*>(surface->pixels) + size_t{1} * surface->pitch * row,
                    rowLength);
    return pixels;
}

void premultiply(Pixels& pixels) {
    if (pixels.isPremultiplied)
        return;
    pixels.isPremultiplied = true;
    uint8_t* const bytes = pixels.bytes.data();
    for (size_t i = 0, end = pixels.bytes.size(); i < end; i += 4) {
        const unsigned opacity = bytes[i + 3];
        for (size_t channel = i; channel < i + 3; ++channel)
            bytes[channel] = static_cast<uint8_t>((bytes[channel] * opacity + 127) / 255);
    }
}

bool writePng(const Pixels& pixels, const std::string& path) {
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(pixels.bytes.data()),
                                                             pixels.width, pixels.height, 32,
                                                             pixels.width * 4, SDL_PIXELFORMAT_RGBA32),
                          &SDL_FreeSurface);
    return surface && IMG_SavePNG(surface.get(), path.c_str()) == 0;
}
