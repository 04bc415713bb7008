/*
 * Reads a font with FreeType and gives widths and white pictures of its characters. Without a
 * handle the font couldn't be opened, and the methods answer with plain boxes and default
 * measures. Otherwise each character is looked up here first, then in the fallback font, which may
 * have a fallback itself. Although the methods are const, they change FreeType's face and stroker
 * and the stored widths, so one Typeface can't be used by several threads at once.
 */
#include "engine/text/typeface.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H
#include FT_TRUETYPE_TABLES_H

#include <algorithm>
#include <cmath>

struct Typeface::Handle {
    // The stroker and the face go before the library they were made with. Members may still be
    // null when opening failed halfway; FreeType accepts that.
    ~Handle() {
        FT_Stroker_Done(stroker);
        FT_Done_Face(face);
        FT_Done_FreeType(library);
    }

    FT_Library library = nullptr;
    FT_Face face = nullptr;
    FT_Stroker stroker = nullptr;
};

namespace {

constexpr double FIXED = 64;     // FreeType counts in 64ths of a pixel
constexpr double LINE_GAP = 0.1; // added above and below the characters, for a size of 1

// Replaces a character when the font is missing.
CharacterImage drawBox(Vec2 size) {
    // For 100 by 100 pixels the box is 40 wide and 70 high, begins 5 to the right of the pen and
    // stands on the baseline. Tiny sizes still give one pixel.
    const int width = std::max(1, static_cast<int>(size.x * 0.4)),
              height = std::max(1, static_cast<int>(size.y * 0.7));
    std::vector<uint8_t> white(size_t{4} * width * height, 255);
    return {{width, height, std::move(white), true}, static_cast<int>(size.x * 0.05), height};
}

CharacterImage whiteShape(const FT_Bitmap& bitmap, int left, int top) {
    std::vector<uint8_t> bytes;
    bytes.reserve(size_t{4} * bitmap.width * bitmap.rows);
    // The coverage is written into all four channels: 128 becomes 128, 128, 128, 128, which is
    // white already multiplied by its alpha. Rows are found by the pitch, since they can be longer
    // in memory than the width.
    for (size_t row = 0; row < bitmap.rows; ++row)
        for (size_t column = 0; column < bitmap.width; ++column)
            bytes.insert(bytes.end(), 4, bitmap.buffer[row * bitmap.pitch + column]);
    return {
        {static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), std::move(bytes), true}, left, top};
}

} // namespace

Typeface::Typeface(const std::string& path, std::unique_ptr<const Typeface> usedMore)
    : more(std::move(usedMore)) {
    auto opened = std::make_unique<Handle>();
    // The steps run in this order because each needs the library or face from before. On failure
    // `opened` frees what it has, and `above` and `below` keep their defaults.
    if (FT_Init_FreeType(&opened->library) != 0 ||
        FT_New_Face(opened->library, path.c_str(), 0, &opened->face) != 0 ||
        FT_Stroker_New(opened->library, &opened->stroker) != 0 || !FT_IS_SCALABLE(opened->face))
        return;
    handle = std::move(opened);
    const FT_Face face = handle->face;
    above = static_cast<double>(face->ascender) / face->units_per_EM;
    below = -static_cast<double>(face->descender) / face->units_per_EM;
    // Fonts with many scripts have a lot of space above and below a line. These two values fit the characters
    // themselves.
    if (const auto* table = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2))) {
        // With 1000 units, an ascender of 880 and a descender of -120, this gives 0.98 and 0.22.
        // The descender is negative below the baseline, so its sign is turned.
        above = static_cast<double>(table->sTypoAscender) / face->units_per_EM + LINE_GAP;
        below = -static_cast<double>(table->sTypoDescender) / face->units_per_EM + LINE_GAP;
    }
}

Typeface::~Typeface() = default;

bool Typeface::has(char32_t character) const {
    return !handle || FT_Get_Char_Index(handle->face, character) != 0 || (more && more->has(character));
}

// Callers must check the handle first. When neither font has the character, this one is used and
// shows its sign for missing characters.
const Typeface& Typeface::sourceOf(char32_t character) const {
    return more && FT_Get_Char_Index(handle->face, character) == 0 && more->has(character) ? *more : *this;
}

double Typeface::advance(char32_t character) const {
    if (!handle)
        return character < 0x2E80 ? 0.5 : 1;
    const auto known = advances.find(character);
    if (known != advances.end())
        return known->second;
    if (const Typeface& source = sourceOf(character); &source != this)
        return advances[character] = source.advance(character);
    const FT_Face face = handle->face;
    FT_Fixed units = 0;
    // Unscaled font units don't depend on the size that draw() set last. A glyph that can't be
    // loaded gets the width 0, which is stored as well.
    if (FT_Load_Glyph(face, FT_Get_Char_Index(face, character), FT_LOAD_NO_SCALE) == 0)
        units = face->glyph->metrics.horiAdvance;
    return advances[character] = static_cast<double>(units) / face->units_per_EM;
}

CharacterImage Typeface::draw(char32_t character, Vec2 pixelsPerSize, double outlineInPixels) const {
    if (!handle)
        return drawBox(pixelsPerSize);
    if (const Typeface& source = sourceOf(character); &source != this)
        return source.draw(character, pixelsPerSize, outlineInPixels);
    const FT_Face face = handle->face;
    // At 72 dots per inch a point is a pixel, so 20.5 pixels are passed as 1312.
    FT_Set_Char_Size(face, std::lround(pixelsPerSize.x * FIXED), std::lround(pixelsPerSize.y * FIXED), 72,
                     72);
    FT_Glyph glyph = nullptr;
    if (FT_Load_Glyph(face, FT_Get_Char_Index(face, character), FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) !=
            0 ||
        FT_Get_Glyph(face->glyph, &glyph) != 0)
        return {};
    if (outlineInPixels > 0) {
        FT_Stroker_Set(handle->stroker, std::lround(outlineInPixels * FIXED), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        // Only the outer border is kept, which gives a filled, widened character instead of a
        // ring. The last argument frees the plain glyph when the new one replaces it.
        FT_Glyph_StrokeBorder(&glyph, handle->stroker, false, true);
    }
    CharacterImage image;
    // On success the bitmap replaces the outline in `glyph`, on failure the outline stays. Either
    // way one FT_Done_Glyph is right, after the pixels were copied.
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        image = whiteShape(drawn->bitmap, drawn->left, drawn->top);
    }
    FT_Done_Glyph(glyph);
    return image;
}
