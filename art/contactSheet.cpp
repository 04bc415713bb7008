// Shows every frame of one sheet, or of all sheets below a folder, as one picture with names:
//     contactSheet build/release/assets/res/gameEffect/element /tmp/element.png
#include "art/kit/canvas.h"
#include "art/kit/pictureFile.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

namespace {
// Space below a frame for its name. The row height and the place of the text both depend on it.
constexpr double LABEL_HEIGHT = 11;

struct Frame {
    std::string name;
    std::shared_ptr<cairo_surface_t> sheet;
    // Four numbers are x, y, width and height in the sheet. A longer list describes a frame whose
    // empty margin was cut off: 4 and 5 are the offset of the piece within the whole frame, 6 and
    // 7 the size of the whole frame.
    std::vector<double> place; // as in the file
    double scale;
    // The size of the whole frame without the sheet's scale. At scale 2, {10, 20, 30, 40} is 15
    // wide, while {10, 20, 30, 40, 5, 6, 50, 60} is 25 wide.
    double width() const { return place[place.size() > 4 ? 6 : 2] / scale; }
    double height() const { return place[place.size() > 4 ? 7 : 3] / scale; }
};

// Expects the path without an ending and reads the table and the picture beside it. The frames
// share one surface, which lives as long as the last of them. A missing key throws, which ends the
// program through the handler in main.
void addFrames(std::vector<Frame>& frames, const std::string& base) {
    const auto json = nlohmann::json::parse(std::ifstream(base + ".sheet.json"));
    const std::shared_ptr<cairo_surface_t> sheet = readPicture(base + ".webp");
    for (const auto& [name, place] : json.at("frames").items())
        frames.push_back({name, sheet, place, json.at("scale")});
}

void paintFrame(Canvas& canvas, const Frame& frame) {
    const std::vector<double>& place = frame.place;
    const double offsetX = place.size() > 4 ? place[4] : 0;
    const double offsetY = place.size() > 4 ? place[5] : 0;
    canvas.line(box(frame.width(), frame.height()), clear(WHITE, 0.25), 0.5);
    cairo_t* cairo = canvas.cairo();
    cairo_save(cairo);
    // From here on the origin is the upper left corner of the whole frame, and one unit is one
    // pixel of the sheet.
    cairo_translate(cairo, -frame.width() / 2, -frame.height() / 2);
    cairo_scale(cairo, 1 / frame.scale, 1 / frame.scale);
    // Shifts the sheet so that the frame's piece lands on its offset. With x = 10 and an offset of
    // 5 the sheet starts at -5, and its column 10 falls on 5. The rectangle then keeps out the
    // neighbours in the sheet.
    cairo_set_source_surface(cairo, frame.sheet.get(), offsetX - place[0], offsetY - place[1]);
    cairo_rectangle(cairo, offsetX, offsetY, place[2], place[3]);
    cairo_fill(cairo);
    cairo_restore(cairo);
    // Without a slash rfind gives npos, and adding 1 wraps to 0, so the whole name is kept.
    const std::string name = frame.name.substr(frame.name.rfind('/') + 1);
    canvas.placed({.y = frame.height() / 2 + LABEL_HEIGHT / 2}, [&] { canvas.text(name, 7, WHITE); });
}
} // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "usage: %s SHEET-OR-FOLDER PICTURE.png\n", arguments[0]);
        return 2;
    }
    try {
        std::vector<std::string> bases;
        if (std::filesystem::is_directory(arguments[1])) {
            for (const auto& entry : std::filesystem::recursive_directory_iterator(arguments[1])) {
                const std::string file = entry.path().string();
                if (file.ends_with(".sheet.json"))
                    bases.push_back(file.substr(0, file.size() - std::string(".sheet.json").size()));
            }
            // The order in which a folder is listed is not fixed. Sorting gives the same picture
            // each time.
            std::sort(bases.begin(), bases.end());
        } else {
            bases.push_back(arguments[1]);
        }
        std::vector<Frame> frames;
        for (const std::string& base : bases)
            addFrames(frames, base);

        // The frames are placed in rows first, since the picture's height depends on that.
        constexpr double WIDTH = 1200;
        std::vector<Point> middles;
        double x = 4, y = 4, rowHeight = 0;
        for (const Frame& frame : frames) {
            // Narrow frames still get a width of 44, so that their names have some room.
            const double frameWidth = std::max(frame.width(), 44.0);
            // The second condition keeps a frame that is wider than the picture at the start of
            // its row, instead of leaving an empty row before it.
            if (x + frameWidth > WIDTH && x > 4) {
                x = 4;
                y += rowHeight;
                rowHeight = 0;
            }
            middles.push_back({x + frameWidth / 2, y + frame.height() / 2});
            x += frameWidth + 4;
            rowHeight = std::max(rowHeight, frame.height() + LABEL_HEIGHT + 4);
        }
        // The loop adds a row's height only when the next row starts, so the last one is added
        // here.
        const double height = y + rowHeight + 4;
        Canvas canvas(WIDTH, height, 1);
        canvas.fill(box(WIDTH, height), hex(0x40628F));
        for (std::size_t i = 0; i < frames.size(); ++i) {
            // The canvas has its origin in the middle, but the rows were measured from the upper
            // left corner.
            canvas.placed({.x = middles[i].x - WIDTH / 2, .y = middles[i].y - height / 2},
                          [&] { paintFrame(canvas, frames[i]); });
        }
        if (cairo_surface_write_to_png(canvas.surface(), arguments[2]) != CAIRO_STATUS_SUCCESS)
            throw std::runtime_error(std::string("cannot write ") + arguments[2]);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
