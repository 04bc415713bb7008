// The end of a level that was lost: dusk, a cloud and its rain. The layout skeletons/jieshuye/jieshuye moves
// them.
#include "art/interface/icons.h"
#include "art/kit/sheet.h"

namespace {
void paintDusk(Canvas& canvas) {
    canvas.fill(box(720, 1280),
                Paint::down(-640, hex(0x27306E), 640, hex(0x6C5AA8)).via(0.55, hex(0x4A4A96)));
    canvas.fill(circle(420).at(0, -60), Paint::round({0, -60}, hex(0xB9C4FF, 0.35), 420, hex(0xB9C4FF, 0)));
    const struct {
        double height, bend;
        Color color;
    } hills[] = {{250, 40, hex(0x4A4F8F)}, {330, -50, hex(0x3C4580)}, {430, 30, hex(0x2F3A70)}};
    for (const auto& [height, bend, color] : hills) {
        Shape hill;
        hill.moveTo(-380, height + bend)
            .curveTo(-160, height - 70, 120, height + 60 + bend, 380, height - bend);
        hill.lineTo(380, 660).lineTo(-380, 660).close();
        canvas.fill(hill, Paint::down(height - 60, lighter(color, 0.12), 640, color));
    }
}

void paintRainCloud(Canvas& canvas) {
    const Shape cloud = circle(52).at(-84, 16) + circle(74).at(-18, -8) + circle(60).at(60, 4) +
                        circle(40).at(112, 24) + box(250, 56, 28).at(10, 40);
    canvas.soft(cloud.at(0, 10), hex(0x141A44, 0.5), 8);
    canvas.line(cloud, hex(0x4D5686), 7);
    canvas.fill(cloud, Paint::down(-80, hex(0xE4E9FF), 70, hex(0x9AA5D6)));
    canvas.soft(circle(34).at(-36, -36), clear(white, 0.7), 10);
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string base = "skeletons/jieshuye/";
    savePicture(folder, base + "bg4.png", 720, 1280, paintDusk, 1);
    Sheet sheet(folder, base + "jieshuye");
    sheet.add(base + "cloud.png", 340, 200, paintRainCloud);
    sheet.add(
        base + "rain.png", 16, 34,
        [](Canvas& canvas) { canvas.body(drop(9, 26), hex(0x9FD8FF), {.rim = 1.4, .depth = 2}); });
    sheet.add(base + "starLost.png", 130, 130,
              [](Canvas& canvas) { canvas.placed({.scale = 2}, [&] { paintStar(canvas, false); }); });
}
