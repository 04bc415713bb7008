#include "engine/graphics/imageFile.h"

#include "tests/engine/temporaryFolder.h"

#include <SDL_image.h>
#include <gtest/gtest.h>
#include <webp/encode.h>

#include <fstream>
#include <sstream>

namespace {

using Save = int (*)(SDL_Surface*, const char* file);

std::string imageOf(int width, int height, Save save) {
    const TemporaryFolder folder;
    SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 24, SDL_PIXELFORMAT_RGB24);
    EXPECT_EQ(save(surface, (folder / "image").c_str()), 0);
    SDL_FreeSurface(surface);
    std::ostringstream bytes;
    bytes << std::ifstream(folder / "image").rdbuf();
    return bytes.str();
}

TEST(ImageFile, RefusesWhatIsTooLargeToDrawBeforeItIsDecoded) {
    const Save saveJpeg = [](SDL_Surface* surface, const char* file) {
        return IMG_SaveJPG(surface, file, 90);
    };
    const Save saveWebp = [](SDL_Surface* surface, const char* file) {
        uint8_t* packed = nullptr;
        const size_t size = WebPEncodeRGB(static_cast<uint8_t*>(surface->pixels), surface->w, surface->h,
                                          surface->pitch, 90, &packed);
        std::ofstream(file).write(reinterpret_cast<char*>(packed), static_cast<std::streamsize>(size));
        WebPFree(packed);
        return size > 0 ? 0 : -1;
    };
    for (const Save save : {Save(IMG_SavePNG), saveJpeg, saveWebp}) {
        const auto drawable = decodeImage(imageOf(4096, 2, save));
        ASSERT_TRUE(drawable);
        EXPECT_EQ(drawable->width, 4096);
        EXPECT_FALSE(decodeImage(imageOf(4097, 2, save)));
        EXPECT_FALSE(decodeImage(imageOf(2, 4097, save)));
        const std::string whole = imageOf(20, 20, save);
        for (size_t length = 0; length < whole.size(); length += 3)
            decodeImage(whole.substr(0, length)); // must not read anything after the end
    }
}

TEST(ImageFile, SoftEdgesLookAlikeInAllKindsOfFiles) {
    const TemporaryFolder folder;
    const Pixels pixels{3, 1, {200, 100, 40, 128, 255, 255, 255, 10, 9, 8, 7, 255}};
    ASSERT_TRUE(writePng(pixels, folder / "image"));
    std::ostringstream png;
    png << std::ifstream(folder / "image").rdbuf();
    uint8_t* packed = nullptr;
    const size_t size = WebPEncodeLosslessRGBA(pixels.bytes.data(), 3, 1, 12, &packed);
    const std::string webp(reinterpret_cast<const char*>(packed), size);
    WebPFree(packed);
    for (const std::string& file : {png.str(), webp}) {
        auto read = decodeImage(file);
        ASSERT_TRUE(read);
        premultiply(*read);
        EXPECT_EQ(read->bytes, (std::vector<uint8_t>{100, 50, 20, 128, 10, 10, 10, 10, 9, 8, 7, 255}));
    }
}

} // namespace
