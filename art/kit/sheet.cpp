#include "art/kit/sheet.h"

#include "art/kit/pictureFile.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <stdexcept>

namespace {
// In a small window, the game uses copies of the sheet with a quarter of its width and height. Even there,
// two frames must not share a pixel. So frames begin at multiples of four pixels, with four pixels between
// them.
constexpr int MARGIN = 4;
constexpr int LARGEST_SIDE = 2048;

int withMargin(int length) {
    return (length + 2 * MARGIN - 1) / MARGIN * MARGIN;
}

} // namespace

Box visibleBox(cairo_surface_t* surface) {
    cairo_surface_flush(surface);
    const int width = cairo_image_surface_get_width(surface);
    const int height = cairo_image_surface_get_height(surface);
    const int stride = cairo_image_surface_get_stride(surface);
    const unsigned char* bytes = cairo_image_surface_get_data(surface);
    int left = width, top = height, right = 0, bottom = 0;
    for (int y = 0; y < height; ++y) {
        const auto* row =
            reinterpret_cast<const std::uint32_t*>(bytes + static_cast<std::ptrdiff_t>(y) * stride);
        for (int x = 0; x < width; ++x) {
            if (row[x] == 0)
                continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = y + 1;
        }
    }
    return left < right ? Box{left, top, right - left, bottom - top} : Box{0, 0, 1, 1};
}

struct Sheet::Frame {
    std::string name;
    std::shared_ptr<cairo_surface_t> surface;
    Box visible;
    Box place = {};
};

Sheet::Sheet(std::filesystem::path newFolder, std::string newName, double pixelsPerPoint)
    : folder(std::move(newFolder)),
      name(std::move(newName)),
      scale(pixelsPerPoint) {}

Sheet::~Sheet() {
    try {
        write();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        std::exit(1); // ends the build, which would otherwise succeed without this picture
    }
}

void Sheet::add(const std::string& frame, double width, double height, const Painter& painter) {
    Canvas canvas(width, height, scale);
    painter(canvas);
    const std::shared_ptr<cairo_surface_t> surface(cairo_surface_reference(canvas.surface()),
                                                   cairo_surface_destroy);
    frames.push_back({frame, surface, visibleBox(surface.get())});
}

void Sheet::addRun(const std::string& prefix, int digits, int first, int last, double width, double height,
                   const std::function<void(Canvas&, double)>& painter) {
    for (int i = first; i <= last; ++i) {
        std::string number = std::to_string(i);
        number.insert(0, std::max(0, digits - static_cast<int>(number.size())), '0');
        const double time = first == last ? 0 : static_cast<double>(i - first) / (last - first);
        add(prefix + number + ".png", width, height, [&](Canvas& canvas) { painter(canvas, time); });
    }
}

// Whether nothing was cut off, so that the picture fills its frame.
bool Sheet::isWhole(const Frame& frame) {
    return frame.visible.width == cairo_image_surface_get_width(frame.surface.get()) &&
           frame.visible.height == cairo_image_surface_get_height(frame.surface.get());
}

void Sheet::write() {
    // The frames are placed in rows, the highest first. Of all possible widths, the one with the smallest
    // sheet is taken.
    std::vector<Frame*> order;
    for (Frame& frame : frames)
        order.push_back(&frame);
    std::stable_sort(order.begin(), order.end(),
                     [](const Frame* a, const Frame* b) { return a->visible.height > b->visible.height; });
    const auto pack = [&](int width) {
        int x = MARGIN, y = MARGIN, rowHeight = 0, right = 0;
        for (Frame* frame : order) {
            if (x + withMargin(frame->visible.width) > width) {
                y += withMargin(rowHeight);
                x = MARGIN;
                rowHeight = 0;
            }
            frame->place = {x, y, frame->visible.width, frame->visible.height};
            x += withMargin(frame->visible.width);
            right = std::max(right, x);
            rowHeight = std::max(rowHeight, frame->visible.height);
        }
        return Box{0, 0, right, y + withMargin(rowHeight)};
    };
    int bestWidth = 0;
    double bestArea = 1e18;
    for (int width = 64; width <= LARGEST_SIDE; width += 32) {
        const Box size = pack(width);
        if (size.width > width || size.height > LARGEST_SIDE)
            continue;
        const double area = static_cast<double>(size.width) * size.height;
        if (area < bestArea) {
            bestArea = area;
            bestWidth = width;
        }
    }
    if (bestWidth == 0)
        throw std::runtime_error(name + ": the frames don't fit into one sheet");
    const Box size = pack(bestWidth);

    const std::shared_ptr<cairo_surface_t> surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, size.width, size.height), cairo_surface_destroy);
    const std::shared_ptr<cairo_t> cairo(cairo_create(surface.get()), cairo_destroy);
    const std::filesystem::path base = folder / name;
    std::filesystem::create_directories(base.parent_path());
    std::ofstream json(base.string() + ".sheet.json");
    json << "{\"scale\": " << scale << ", \"frames\": {";
    const char* separator = "\n";
    for (const Frame& frame : frames) {
        const Box& visible = frame.visible;
        cairo_set_source_surface(cairo.get(), frame.surface.get(), frame.place.x - visible.x,
                                 frame.place.y - visible.y);
        // Continues the picture a little beyond its edge. Otherwise, there would be gaps between pictures
        // that touch on the board when the game scales them.
        cairo_pattern_set_extend(cairo_get_source(cairo.get()), CAIRO_EXTEND_PAD);
        const int bleed = isWhole(frame) ? MARGIN / 2 : 0;
        cairo_rectangle(cairo.get(), frame.place.x - bleed, frame.place.y - bleed, visible.width + 2 * bleed,
                        visible.height + 2 * bleed);
        cairo_fill(cairo.get());
        json << separator << "\"" << frame.name << "\": [" << frame.place.x << ", " << frame.place.y << ", "
             << visible.width << ", " << visible.height;
        const int fullWidth = cairo_image_surface_get_width(frame.surface.get());
        const int fullHeight = cairo_image_surface_get_height(frame.surface.get());
        if (visible.width != fullWidth || visible.height != fullHeight)
            json << ", " << visible.x << ", " << visible.y << ", " << fullWidth << ", " << fullHeight;
        json << "]";
        separator = ",\n";
    }
    json << "\n}}\n";
    json.close();
    if (!json)
        throw std::runtime_error("cannot write " + base.string() + ".sheet.json");
    writePicture(surface.get(), base.string() + ".webp");
}

void savePicture(const std::filesystem::path& folder, const std::string& name, double width, double height,
                 const Sheet::Painter& painter, double pixelsPerPoint) {
    Canvas canvas(width, height, pixelsPerPoint);
    painter(canvas);
    std::filesystem::path file = folder / name;
    std::filesystem::create_directories(file.parent_path());
    writePicture(canvas.surface(), file.replace_extension(".webp"));
    std::ofstream json(file.replace_extension(".sheet.json"));
    json << "{\"scale\": " << pixelsPerPoint << ", \"frames\": {\"" << name << "\": [0, 0, "
         << cairo_image_surface_get_width(canvas.surface()) << ", "
         << cairo_image_surface_get_height(canvas.surface()) << "]}}\n";
    json.close();
    if (!json)
        throw std::runtime_error("cannot write the table of " + file.string());
}
