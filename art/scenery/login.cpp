// Everything on the first screen that moves or can be pressed: the parts of the six heroes, clouds, buttons,
// and a long bar.
#include "art/board/creatures.h"
#include "art/interface/widgets.h"
#include "art/kit/sheet.h"
#include "art/scenery/landscape.h"

namespace {
constexpr double HERO_SIZE = 2.6; // compared with a jewel on the board

// The name ends the file name, so a hero's word and "EyesShut" together give the picture of that
// one part.
const struct {
    CreaturePart part;
    const char* name;
} PARTS[] = {{CreaturePart::EARS, "Ears"},          {CreaturePart::HEAD, "Head"},
             {CreaturePart::EYES, "Eyes"},          {CreaturePart::MOUTH, "Mouth"},
             {CreaturePart::EYES_SHUT, "EyesShut"}, {CreaturePart::MOUTH_OPEN, "MouthOpen"}};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string home = "ui/loginUI/";
    Sheet heroes(folder, home + "heroes/heroes", 1.5);
    for (const JewelNames& names : JEWELS) {
        for (const auto& [part, name] : PARTS) {
            // All parts of a hero share one canvas size, 96 * 2.6 = 249.6 points each way, and one
            // scale about the centre, so they fit together when their middles lie on the same
            // point.
            heroes.add(home + "heroes/" + names.word + name + ".png", 96 * HERO_SIZE, 96 * HERO_SIZE,
                       [&](Canvas& canvas) {
                           canvas.placed({.scale = HERO_SIZE},
                                         [&] { paintCreaturePart(canvas, names.jewel, part); });
                       });
        }
    }
    heroes.add(home + "heroes/shadow.png", 240, 80,
               [](Canvas& canvas) { canvas.soft(ellipse(90, 18), hex(0x16401C, 0.5), 12); });

    Sheet sheet(folder, home + "loginUI", 1.5);
    // The painters in this loop hold `pressed` by reference, so they may run only while that pass
    // of the loop lasts.
    for (const bool pressed : {false, true}) {
        const std::string ending = pressed ? "Down.png" : ".png";
        sheet.add(home + "buttonGreen" + ending, 420, 112,
                  [&](Canvas& canvas) { paintButton(canvas, tint::GREEN, pressed); });
        sheet.add(home + "buttonBlue" + ending, 420, 92,
                  [&](Canvas& canvas) { paintButton(canvas, tint::BLUE, pressed); });
    }
    // The frame is 14 points wider and higher than the fill on the next line, which leaves 7
    // points on each side when both are centred.
    sheet.add(home + "barFrame.png", 480, 46, paintBarFrame);
    sheet.add(home + "barFill.png", 466, 32, [](Canvas& canvas) { paintBarFill(canvas, tint::ORANGE); });
    sheet.add(home + "petal.png", 30, 40, [](Canvas& canvas) { canvas.fill(leaf(22, 34), WHITE); });
    sheet.add(home + "cloud.png", 260, 140, [](Canvas& canvas) { paintCloud(canvas, 230, 0.95); });
}
