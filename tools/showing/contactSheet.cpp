/*
 * Paints several nodes side by side into one picture, with their names below. add() stores each
 * node with the area it needs, and paint() joins these areas into one tile size, lays out a grid,
 * lets the screen paint it and then writes the names straight into the pixels.
 */
#include "tools/showing/contactSheet.h"

#include "engine/graphics/canvas.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/tinyText.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double GAP = 12;
constexpr double WIDEST = 4000; // points; larger sheets are made smaller
constexpr Color GROUND{70, 78, 92}, TILE{104, 114, 130};

class Ground final : public Node {
public:
    Ground(Size size, Color color) : Node(size), groundColor(color) {}

protected:
    void draw(Canvas& canvas) const override {
        canvas.rectangle({0, 0, size().width, size().height}, groundColor);
    }

private:
    Color groundColor;
};

Rect around(const Rect& a, const Rect& b) {
    // An empty area must not take part, or its corner at 0, 0 would stretch the result to the
    // origin.
    if (a.isEmpty())
        return b;
    if (b.isEmpty())
        return a;
    const double left = std::min(a.x, b.x), bottom = std::min(a.y, b.y);
    return {left, bottom, std::max(a.right(), b.right()) - left, std::max(a.top(), b.top()) - bottom};
}

// The area that a tree covers in its parent.
Rect areaOf(const Node& node, const Transform& outer = {}) {
    // A hidden node also hides its children, so the whole branch takes no room.
    if (!node.isVisible())
        return {};
    const Transform world = outer * node.toParent();
    Rect area = world.bounds({0, 0, node.size().width, node.size().height});
    for (const NodePtr& child : node.children())
        area = around(area, areaOf(*child, world));
    return area;
}

} // namespace

void ContactSheet::add(NodePtr look, std::string name, std::optional<Rect> area) {
    const bool isWindow = look->size().width > 0 && look->size().height > 0;
    // A given area goes first, then the box of a node that has a size. A node without one is
    // measured by all that it contains. This must happen before the node is moved into the list.
    const Rect needed = area ? *area : isWindow ? look->boundingBox() : areaOf(*look);
    looks.push_back({std::move(look), std::move(name), needed});
}

Pixels ContactSheet::paint(Screen& screen) const {
    // All tiles have the same size, so that the pictures of a clip can be compared.
    Rect tile;
    for (const Look& look : looks)
        tile = around(tile, look.area);
    tile.width = std::max(tile.width, 40.0);
    tile.height = std::max(tile.height, 40.0);
    const double nameHeight = std::ranges::all_of(looks, &std::string::empty, &Look::name) ? 0 : 24;
    const double stepX = tile.width + GAP, stepY = tile.height + GAP + nameHeight;
    const int count = static_cast<int>(looks.size());
    // Aims at a sheet that is half as wide again as it is high. With 6 looks and square steps, the
    // root of 6 * 1.5 is 3, which gives 3 columns and 2 rows.
    const int columns =
        std::clamp(static_cast<int>(std::ceil(std::sqrt(count * 1.5 * stepY / stepX))), 1, count);
    const int rows = (count + columns - 1) / columns;
    const Size size{columns * stepX + GAP, rows * stepY + GAP};

    const auto root = std::make_shared<Node>(size);
    root->add(std::make_shared<Ground>(size, GROUND));
    for (int i = 0; i < count; ++i) {
        // The lower left corner of the tile, with y pointing up. The first row starts GAP below
        // the upper edge, and each tile has the room for its name beneath it.
        const Vec2 corner{GAP + i % columns * stepX, size.height - (i / columns + 1) * stepY + nameHeight};
        root->add(std::make_shared<Ground>(Size{tile.width, tile.height}, TILE))->setPosition(corner);
        Node* place = root->add(std::make_shared<Node>());
        // Moves the corner of the joined area onto that of the tile. The shift is the same for all
        // looks, so a movement between them stays visible.
        place->setPosition(corner - Vec2{tile.x, tile.y});
        place->add(looks[i].node);
    }
    // Sheets are only made smaller: a longer side of 8000 gives 0.5, and one of 1000 keeps 1.
    const double scale = std::min(1.0, WIDEST / std::max(size.width, size.height));
    Pixels pixels = screen.paint(*root, size, scale);
    for (int i = 0; i < count; ++i) {
        // Pixels are counted from the top, unlike the points above, so the row isn't subtracted
        // from the height.
        const double left = GAP + i % columns * stepX, top = (i / columns + 1) * stepY - nameHeight + 4;
        constexpr int LETTER = 2; // pixels for each pixel of a letter
        // Letters keep their size in pixels when the sheet shrinks, so fewer fit below a tile and
        // longer names are cut off.
        const auto room = static_cast<size_t>(tile.width * scale / (LETTER * TINY_LETTER_WIDTH));
        drawTinyText(pixels, looks[i].name.substr(0, room), int(left * scale), int(top * scale), LETTER,
                     WHITE);
    }
    return pixels;
}
