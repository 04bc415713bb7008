/*
 * Lays out words, pictures and line breaks together. The pieces become one row of parts with an
 * origin for each, which tells the run or picture and the height it needs. The row is broken into
 * lines, and each line's baseline follows from its highest and deepest part. Characters go back
 * into the run they came from, while pictures are kept in a list of their own. Any change of size
 * repeats the whole arrangement.
 */
#include "engine/text/richText.h"

#include "engine/engine.h"
#include "engine/graphics/canvas.h"
#include "engine/graphics/pictures.h"
#include "engine/text/fonts.h"
#include "engine/text/lines.h"
#include "engine/text/utf8.h"

namespace {

// To which piece a part of a line belongs, and how far it reaches above and below the baseline.
struct Origin {
    // Index into Row::runs. It is 0 and unused for pictures and line breaks.
    size_t run = 0;
    PicturePtr picture;
    double ascent = 0, descent = 0;
};

// All pieces as one row of characters and pictures.
struct Row {
    std::vector<LinePart> parts;
    std::vector<Origin> origins; // one for each part
    std::vector<PlacedText::Run> runs;

    void add(const RichWords& words) {
        const Typeface& typeface = engine().fonts.typeface(words.style.font);
        const double size = words.style.size;
        runs.push_back({words.style, words.opacity, {}});
        for (const char32_t character : charactersOf(words.text)) {
            parts.push_back({character, typeface.advance(character) * size});
            origins.push_back(
                {runs.size() - 1, nullptr, typeface.ascent() * size, typeface.descent() * size});
        }
    }
    void add(const RichPicture& named) {
        const PicturePtr picture = engine().pictures.get(named.name);
        parts.push_back({LinePart::PICTURE, picture->size.width});
        origins.push_back({0, picture, picture->size.height, 0});
    }
    // The break takes over the height of the part before it, so an empty line is as high as what
    // precedes it. After a picture 40 high, two breaks make an empty line of 40. A break at the
    // very beginning has no height.
    void add(const RichLineBreak&) {
        parts.push_back({'\n', 0});
        origins.push_back(
            origins.empty() ? Origin{} : Origin{0, nullptr, origins.back().ascent, origins.back().descent});
    }
};

} // namespace

RichText::RichText(std::vector<RichPiece> richPieces, Size size)
    : pieces(std::move(richPieces)),
      givenSize(size) {
    setAnchor({0.5, 0.5});
    arrange();
}

// The copy constructor is protected, so std::make_shared couldn't call it.
NodePtr RichText::copy() const {
    return std::shared_ptr<Node>(new RichText(*this));
}

void RichText::setSize(Size newSize) {
    // The given size is kept apart from the measured one, so that a 0 still means the content's
    // size in later arrangements.
    givenSize = newSize;
    arrange();
}

void RichText::arrange() {
    Row row;
    for (const RichPiece& piece : pieces)
        std::visit([&row](const auto& added) { row.add(added); }, piece);

    // Lines are first placed downwards from 0, since the height is only known at the end.
    pictures.clear();
    double width = 0, y = 0;
    for (const Line& line : breakIntoLines(row.parts, givenSize.width)) {
        double ascent = 0, descent = 0;
        // The height of an empty line is that of its line break.
        const size_t end = std::min(std::max(line.end, line.begin + 1), row.parts.size());
        // For a line that would begin behind the last part, this range is empty and the line has
        // no height.
        for (size_t i = line.begin; i < end; ++i) {
            ascent = std::max(ascent, row.origins[i].ascent);
            descent = std::max(descent, row.origins[i].descent);
        }
        const double baseline = y - ascent;
        double x = 0;
        for (size_t i = line.begin; i < line.end; ++i) {
            const Origin& origin = row.origins[i];
            if (origin.picture)
                pictures.push_back(
                    {origin.picture, {x, baseline, origin.picture->size.width, origin.picture->size.height}});
            else
                row.runs[origin.run].characters.push_back({row.parts[i].character, {x, baseline}});
            x += row.parts[i].width;
        }
        y = baseline - descent;
        width = std::max(width, line.width);
    }

    // Two lines with ascent 20 and descent 5 have baselines at -20 and -45, and y ends at -50.
    // Adding the height of 50 puts them at 30 and 5. In a higher box the content stays at the top.
    const Size size{givenSize.width > 0 ? givenSize.width : width,
                    givenSize.height > 0 ? givenSize.height : -y};
    for (PlacedPicture& placed : pictures)
        placed.target.y += size.height;
    for (PlacedText::Run& run : row.runs)
        for (PlacedText::Character& character : run.characters)
            character.pen.y += size.height;
    words.set(std::move(row.runs));
    // The base class's method is called on purpose: the override would store the measured size as
    // the given one and call arrange() again without end.
    Node::setSize(size);
}

void RichText::draw(Canvas& canvas) const {
    // Pictures come first, so words lie above them where they overlap.
    for (const PlacedPicture& placed : pictures)
        canvas.picture(*placed.picture, placed.target);
    words.draw(canvas);
}
