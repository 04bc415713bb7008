// The parts of the board's creatures that move by clips (skeletons/beasts.cpp), and the hedgehog's steps.
#include "art/board/animals.h"
#include "art/board/boss.h"
#include "art/board/charges.h"
#include "art/kit/motion.h"
#include "art/kit/sheet.h"

namespace {
// Puts the boss's parts on one sheet. The variants of eyes and mouth are pictures of the same size
// as the other parts, 160 by 160.
void makeBoss(const std::filesystem::path& folder) {
    const std::string base = "gameEffect/boss/";
    Sheet sheet(folder, base + "boss");
    using enum BossPart;
    const struct {
        const char* name;
        BossPart part;
    } parts[] = {
        {"feet", FEET},   {"horns", HORNS},          {"trunk", TRUNK},          {"arm", ARM},
        {"eyes", EYES},   {"eyesAngry", EYES_ANGRY}, {"eyesWild", EYES_WILD},   {"eyesShut", EYES_SHUT},
        {"mouth", MOUTH}, {"mouthGrim", MOUTH_GRIM}, {"mouthOpen", MOUTH_OPEN}, {"mouthDizzy", MOUTH_DIZZY}};
    // The name in the table becomes the file name, as in "gameEffect/boss/eyesWild.png", so
    // renaming an entry renames the picture.
    for (const auto& [name, part] : parts)
        sheet.add(base + name + ".png", 160, 160, [&](Canvas& canvas) { paintBossPart(canvas, part); });
    sheet.add(base + "dizzyEye.png", 36, 36, paintDizzyEye);
    sheet.add(base + "power.png", 64, 64, [](Canvas& canvas) { paintPower(canvas, hex(0xFFB52E)); });
    sheet.add(base + "powerFull.png", 64, 64, [](Canvas& canvas) { paintPower(canvas, hex(0xFF4A2A)); });
    sheet.add(base + "star.png", 24, 24, paintDizzyStar);
    // The background for the bar with the boss's hit points.
    sheet.add(base + "hpTrack.png", 160, 16,
              [](Canvas& canvas) { canvas.body(box(156, 12, 6), hex(0x40304A), {.rim = 1.5, .depth = 2}); });
}

void makeSmallBeasts(const std::filesystem::path& folder) {
    const std::string base = "gameEffect/newyuansu/";
    Sheet sheet(folder, base + "newyuansu");
    const auto add = [&](const char* name, const Sheet::Painter& painter) {
        sheet.add(base + name + ".png", 84, 84, painter);
    };
    add("nest", paintNest);
    // Painters with further parameters need a lambda, because default arguments are lost when a
    // function is passed on as a Painter.
    add("egg", [](Canvas& canvas) { paintEgg(canvas); });
    add("eggCracked", [](Canvas& canvas) { paintEgg(canvas, true); });
    add("eggTop", [](Canvas& canvas) { paintEggHalf(canvas, true); });
    add("eggBottom", [](Canvas& canvas) { paintEggHalf(canvas, false); });
    add("satchelAsleep", [](Canvas& canvas) { paintSatchel(canvas, false); });
    add("satchelAwake", [](Canvas& canvas) { paintSatchel(canvas, true); });
    add("satchelFlap", paintSatchelFlap);
    add("bomb", paintBallBomb);
    add("hudieref", paintButterfly);
    add("hudieWing", paintButterflyWing);
    add("hudieBody", paintButterflyBody);
}

// The hedgehog stands a little to the left of the cell's middle, so the picture is shifted to the right.
void makeHedgehog(const std::filesystem::path& folder) {
    // Body and paws are separate runs with the same picture size and the same shift, so that they
    // fit when laid over each other.
    const std::string base = "gameEffect/ciWei/";
    constexpr double ASIDE = 4;
    Sheet sheet(folder, base + "steps");
    const auto addRun = [&](const std::string& name, int frames, auto&& paint) {
        sheet.addRun(base + name + "_", 2, 1, frames, 96, 88, [&](Canvas& canvas, double time) {
            // Shrinks the time so that a loop doesn't show its first pose twice: with 8 frames,
            // time 1 becomes 7/8, and the next round begins at 0. A single frame gets time 0.
            canvas.placed({.x = ASIDE}, [&] { paint(canvas, time * (frames - 1) / frames); });
        });
    };
    addRun("standBody", 12, [](Canvas& canvas, double time) {
        const double breath = 1 + 0.018 * wave(time);
        // Breathing stretches the body about y = 34, near the feet, which therefore stay on the
        // ground. At 1.018 the shift is -0.612, and 34 * 1.018 - 0.612 is 34.
        canvas.placed({.y = 34 * (1 - breath), .scale = 1 / breath, .scaleY = breath},
                      [&] { paintHedgehogBody(canvas); });
    });
    // One frame is enough, since the paws don't breathe.
    addRun("standHand", 1, [](Canvas& canvas, double) { paintHedgehogPaws(canvas); });
    addRun("walkBody", 8, [](Canvas& canvas, double time) {
        // The body rises whichever way it tilts: a wave of 1 gives 2 points up and 4 degrees, a
        // wave of -1 the same 2 points and -4 degrees.
        canvas.placed({.y = -2 * std::abs(wave(time)), .degrees = 4 * wave(time)},
                      [&] { paintHedgehogBody(canvas, time); });
    });
    // Needs as many frames as "walkBody", so that frames with the same number show the same moment
    // of the stride.
    addRun("walkHand", 8, [](Canvas& canvas, double time) { paintHedgehogPaws(canvas, time); });
}
} // namespace

// Writes the three sheets first, then the pictures that stand alone.
void makeArt(const std::filesystem::path& folder) {
    makeBoss(folder);
    makeSmallBeasts(folder);
    makeHedgehog(folder);
    // 234 by 390 is three by five squares of 78 points, the size of the firecracker's picture.
    savePicture(folder, "temp/whale.png", 234, 390, paintWhaleFromAbove, 1);
    savePicture(folder, "gameEffect/whale/side.png", 260, 130, paintWhale);
    savePicture(folder, "gameEffect/baozhu/paozhu.png", 78, 78, paintFirecracker);
}
