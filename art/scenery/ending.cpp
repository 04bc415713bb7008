// The end of a level. After a win, there is a bright morning with the places for the stars, and light behind
// them. After a loss, there is dusk with a cloud and rain. The layouts in skeletons/jieshuye move these
// pictures.
#include "art/interface/icons.h"
#include "art/kit/sheet.h"
#include "art/scenery/landscape.h"

#include <array>

namespace {
// The same meadow some hours later. The mascot is shown in its middle.
void paintDusk(Canvas& canvas) {
    // The horizon is higher than in most daytime pictures here, at -40, which leaves room for the
    // meadow where the mascot is shown. The last value asks for stars and lit windows.
    constexpr Landscape DUSK = {hex(0x232A6E), hex(0xE79AB0), hex(0x7C78C4), hex(0x2F6F78), -40, true};
    paintSky(canvas, DUSK);
    for (const auto& [x, y, width] : {std::array{-270.0, -330.0, 260.0}, std::array{280.0, -250.0, 280.0},
                                      std::array{-250.0, -120.0, 170.0}, std::array{200.0, -96.0, 130.0}})
        canvas.placed({.x = x, .y = y}, [&] { paintCloud(canvas, width, 0.32); });
    paintHills(canvas, DUSK);
    // These two houses are painted over the finished hills. They are lit explicitly because
    // paintHouse knows nothing of the landscape.
    canvas.placed({.x = -236, .y = 150}, [&] { paintHouse(canvas, 170, hex(0xC8506A), true); });
    canvas.placed({.x = 262, .y = 250}, [&] { paintHouse(canvas, 200, hex(0x4A6FD0), true); });
    // Puddles show the sky.
    for (const auto& [x, y, width] :
         {std::array{10.0, 152.0, 120.0}, std::array{-20.0, 416.0, 84.0}, std::array{120.0, 528.0, 110.0}}) {
        // The numbers of an ellipse are its radii, and the gradient covers just its height. The
        // puddle with width 120 at y = 152 is shaded from 132.8 to 171.2.
        canvas.fill(ellipse(width, width * 0.16).at(x, y),
                    Paint::down(y - width * 0.16, hex(0x6F7FD8), y + width * 0.16, hex(0xA9B4F0)));
        canvas.line(ellipse(width * 0.4, width * 0.06).at(x - width * 0.2, y), clear(WHITE, 0.5), 2.5);
    }
}

void paintRainCloud(Canvas& canvas) {
    // The box gives the cloud a flat base at y = 68. The circles end between 64 and 68, so none of
    // them sticks out below it.
    const Shape cloud = circle(52).at(-84, 16) + circle(74).at(-18, -8) + circle(60).at(60, 4) +
                        circle(40).at(112, 24) + box(250, 56, 28).at(10, 40);
    canvas.soft(cloud.at(0, 10), hex(0x141A44, 0.5), 8);
    // The fill that follows covers the inner half of this line, so 3.5 of it remains as an edge.
    canvas.line(cloud, hex(0x4D5686), 7);
    canvas.fill(cloud, Paint::down(-80, hex(0xE4E9FF), 70, hex(0x9AA5D6)));
    canvas.soft(circle(34).at(-36, -36), clear(WHITE, 0.7), 10);
}

// The rays begin where the stars land.
void paintMorning(Canvas& canvas) {
    constexpr Point STARS{0, -150};
    canvas.fill(box(720, 1280),
                Paint::down(-640, hex(0x1E7FE6), 420, hex(0xBFF0FF)).via(0.45, hex(0x4FB4FA)));
    // The 14 rays are about 25.7 degrees apart and 12 degrees wide. Their length of 1100 exceeds
    // the distance of about 868 from STARS to the lower corners, so their ends stay outside the
    // picture.
    for (int i = 0; i < 14; ++i) {
        Shape ray;
        ray.moveTo(0, 0).lineTo(1100, -118).lineTo(1100, 118).close();
        // Paint uses the coordinates of the picture and not those of the moved shape, so the
        // centre has to be given to both.
        canvas.fill(ray.turned(i * 360.0 / 14 + 6).at(STARS.x, STARS.y),
                    Paint::round(STARS, hex(0xFFFFFF, 0.42), 860, hex(0xFFFFFF, 0.04)));
    }
    canvas.fill(
        circle(520).at(STARS.x, STARS.y),
        Paint::round(STARS, hex(0xFFF6BE, 0.95), 520, hex(0xFFF6BE, 0)).via(0.45, hex(0xFFF3B0, 0.4)));
    for (const auto& [x, y, width] : {std::array{-262.0, -470.0, 190.0}, std::array{282.0, -330.0, 170.0},
                                      std::array{-300.0, 20.0, 150.0}, std::array{310.0, 90.0, 130.0}})
        canvas.placed({.x = x, .y = y}, [&] { paintCloud(canvas, width, 0.92); });
    // The hills come last and cover the lower ends of the rays. paintHills does not read the sky
    // colours, so they are left out.
    paintHills(canvas, {.far = hex(0x8FDCC0), .meadow = hex(0x5CC436), .horizon = 250});
}

void paintSocket(Canvas& canvas) {
    // This is the same star as in paintWonStar, in a picture of the same size. Change both
    // together, or a won star no longer covers its socket exactly.
    const Shape shape = star(5, 92, 50, 18).at(0, 3);
    canvas.line(shape, hex(0xFFFFFF, 0.85), 15);
    canvas.line(shape, hex(0x2B5F94), 8);
    canvas.fill(shape, Paint::down(-90, hex(0x1D4674), 90, hex(0x3F7FBE)));
    canvas.innerShade(shape, hex(0x0B2547, 0.7), 3, 9, 8);
}

void paintWonStar(Canvas& canvas) {
    const Shape shape = star(5, 92, 50, 18).at(0, 3);
    canvas.soft(shape.at(0, 9), hex(0x5A2A10, 0.45), 8);
    canvas.body(shape, hex(0xFFC928), {.rim = 5, .depth = 13, .gloss = 0.85});
    canvas.within(shape, [&] {
        canvas.soft(circle(34).at(-14, -18), hex(0xFFF9C4, 0.85), 16);
        canvas.soft(ellipse(60, 20).at(8, 66), hex(0xFF7A1E, 0.5), 14);
    });
}

// White light that is added to the colours below it.
void paintRays(Canvas& canvas) {
    // Long, broad rays alternate with shorter, narrow ones. The farthest corner is about 313 from
    // the middle and the picture's edge is 320 away, so the rays still fit when the whole picture
    // is turned.
    for (int i = 0; i < 12; ++i) {
        const double length = i % 2 ? 262 : 312, half = i % 2 ? 20 : 30;
        Shape ray;
        ray.moveTo(0, 0).lineTo(length, -half).lineTo(length, half).close();
        canvas.fill(ray.turned(i * 30), Paint::round({0, 0}, hex(0xFFFFFF, 0.75), length, hex(0xFFFFFF, 0)));
    }
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string base = "skeletons/jieshuye/";
    savePicture(folder, base + "dusk.png", 720, 1280, paintDusk, 1);
    savePicture(folder, base + "bg4.jpg", 720, 1280, paintMorning, 1);
    // The sheet is written when it goes out of scope at the end of this function, so all pieces
    // have to be added before that. The two backgrounds are saved as files of their own.
    Sheet sheet(folder, base + "jieshuye");
    // The painter has to stay within 170 to each side and 100 up and down. The cloud's outline
    // spans -136 to 152 and -82 to 68, which leaves room for its edge and shadow.
    sheet.add(base + "cloud.png", 340, 200, paintRainCloud);
    sheet.add(base + "rain.png", 16, 34,
              [](Canvas& canvas) { canvas.body(drop(9, 26), hex(0x9FD8FF), {.rim = 1.4, .depth = 2}); });
    sheet.add(base + "streak.png", 26, 96, [](Canvas& canvas) {
        canvas.line(curve({{7, -40}, {-7, 40}}), hex(0xD5E4FF, 0.65), 4);
    });
    sheet.add(base + "rays.png", 640, 640, paintRays);
    sheet.add(base + "socket.png", 220, 220, paintSocket);
    sheet.add(base + "starWon.png", 220, 220, paintWonStar);
    sheet.add(base + "starLost.png", 130, 130,
              [](Canvas& canvas) { canvas.placed({.scale = 2}, [&] { paintStar(canvas, false); }); });
}
