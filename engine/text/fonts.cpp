#include "engine/text/fonts.h"

#include "base/log.h"
#include "engine/files/files.h"
#include "engine/graphics/screen.h"

#include <cmath>

namespace {

constexpr const char* OWN_FONT = "font/3333.ttf";
constexpr const char* MORE_LETTERS = "font/moreLetters.ttf"; // for whatever the others don't have
constexpr int PAGE_SIZE = 1024;                              // pixels
constexpr size_t MOST_PAGES = 4;
constexpr int GAP = 1; // pixels between characters, so that none can be seen at the edge of another

} // namespace

const Typeface& Fonts::typeface(const std::string& name) {
    std::shared_ptr<Typeface>& known = typefaces[name];
    if (known)
        return *known;
    if (const auto path = files.find(name)) {
        const auto more = files.find(MORE_LETTERS);
        known = std::make_shared<Typeface>(path->string(),
                                           more ? std::make_unique<const Typeface>(more->string()) : nullptr);
    }
    if (known && known->isReadable())
        return *known;
    logLine("No font " + name);
    if (name == OWN_FONT)
        known = std::make_shared<Typeface>("");
    else {
        typeface(OWN_FONT);
        known = typefaces[OWN_FONT];
    }
    return *known;
}

const Glyph& Fonts::glyph(const Typeface& typeface, char32_t character, Vec2 pixelsPerSize,
                          double outlineInPixels) {
    const auto fixed = [](double pixels) { return static_cast<int>(std::lround(pixels * 64)); };
    const Key key{&typeface, character, fixed(pixelsPerSize.x), fixed(pixelsPerSize.y),
                  fixed(outlineInPixels)};
    const auto known = glyphs.find(key);
    if (known != glyphs.end())
        return known->second;

    const CharacterImage image = typeface.draw(character, pixelsPerSize, outlineInPixels);
    Glyph made;
    const int width = image.pixels.width, height = image.pixels.height;
    if (width > 0 && height > 0 && width + GAP <= PAGE_SIZE && height + GAP <= PAGE_SIZE) {
        int x = 0, y = 0;
        made.page = place(image.pixels, x, y);
        constexpr double PART = 1.0 / PAGE_SIZE;
        made.area = {x * PART, y * PART, width * PART, height * PART};
        made.pixels = {static_cast<double>(image.left), static_cast<double>(image.top - height),
                       static_cast<double>(width), static_cast<double>(height)};
    }
    return glyphs[key] = made;
}

void Fonts::forget() {
    typefaces.clear();
    beginAnew();
}

void Fonts::beginAnew() {
    pages.clear();
    glyphs.clear();
    ++currentGeneration;
}

// Fills the pages row by row.
std::shared_ptr<const Texture> Fonts::place(const Pixels& pixels, int& x, int& y) {
    if (nextX + pixels.width + GAP > PAGE_SIZE) {
        nextX = 0;
        nextY += rowHeight;
        rowHeight = 0;
    }
    if (pages.empty() || nextY + pixels.height + GAP > PAGE_SIZE) {
        if (pages.size() == MOST_PAGES)
            beginAnew();
        pages.push_back(screen.makePage(PAGE_SIZE, PAGE_SIZE));
        nextX = nextY = rowHeight = 0;
    }
    x = nextX;
    y = nextY;
    nextX += pixels.width + GAP;
    rowHeight = std::max(rowHeight, pixels.height + GAP);
    pages.back()->paste(x, y, pixels);
    return pages.back();
}
