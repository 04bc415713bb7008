#include "art/kit/pictureFile.h"

#include <cstddef>
#include <cstdint>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <string>
#include <webp/decode.h>
#include <webp/encode.h>

namespace {
// Cairo multiplies colours by their opacity, WebP files contain them without it.
std::uint32_t withoutOpacity(std::uint32_t pixel) {
    const std::uint32_t opacity = pixel >> 24;
    if (opacity == 0 || opacity == 255)
        return pixel;
    std::uint32_t result = opacity << 24;
    for (const int shift : {0, 8, 16})
        result |= ((pixel >> shift & 255) * 255 + opacity / 2) / opacity << shift;
    return result;
}

int writeBytes(const std::uint8_t* bytes, std::size_t count, const WebPPicture* picture) {
    auto& out = *static_cast<std::ofstream*>(picture->custom_ptr);
    out.write(reinterpret_cast<const char*>(bytes), static_cast<std::streamsize>(count));
    return out.good();
}
} // namespace

void writePicture(cairo_surface_t* surface, const std::filesystem::path& file) {
    cairo_surface_flush(surface);
    std::ofstream out(file, std::ios::binary);
    WebPPicture picture;
    WebPPictureInit(&picture);
    picture.use_argb = 1;
    picture.width = cairo_image_surface_get_width(surface);
    picture.height = cairo_image_surface_get_height(surface);
    picture.writer = writeBytes;
    picture.custom_ptr = &out;
    bool isWritten = WebPPictureAlloc(&picture) != 0;
    for (int y = 0; isWritten && y < picture.height; ++y) {
        const auto* row = reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(surface) +
                                                                 static_cast<std::ptrdiff_t>(y) *
                                                                     cairo_image_surface_get_stride(surface));
        for (int x = 0; x < picture.width; ++x)
            picture.argb[static_cast<std::ptrdiff_t>(y) * picture.argb_stride + x] = withoutOpacity(row[x]);
    }
    WebPConfig config;
    WebPConfigInit(&config);
    if (WebPPictureHasTransparency(&picture)) {
        config.quality = 90;
        config.method = 2;        // slower methods save less than 2 %
        config.use_sharp_yuv = 1; // keeps the colours within their outlines
    } else {
        config.lossless = 1;
    }
    isWritten = isWritten && WebPEncode(&config, &picture) != 0;
    WebPPictureFree(&picture);
    out.close();
    if (!isWritten || !out)
        throw std::runtime_error("cannot write " + file.string());
}

std::shared_ptr<cairo_surface_t> readPicture(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    const std::string bytes(std::istreambuf_iterator<char>(in), {});
    const auto* data = reinterpret_cast<const std::uint8_t*>(bytes.data());
    WebPDecoderConfig config;
    if (!WebPInitDecoderConfig(&config) ||
        WebPGetFeatures(data, bytes.size(), &config.input) != VP8_STATUS_OK)
        throw std::runtime_error("cannot read " + file.string());
    const std::shared_ptr<cairo_surface_t> surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, config.input.width, config.input.height),
        cairo_surface_destroy);
    const int stride = cairo_image_surface_get_stride(surface.get());
    config.output.colorspace = MODE_bgrA; // as cairo has it
    config.output.is_external_memory = 1;
    config.output.u.RGBA = {cairo_image_surface_get_data(surface.get()), stride,
                            static_cast<std::size_t>(stride) * static_cast<std::size_t>(config.input.height)};
    if (WebPDecode(data, bytes.size(), &config) != VP8_STATUS_OK)
        throw std::runtime_error("cannot read " + file.string());
    cairo_surface_mark_dirty(surface.get());
    return surface;
}
