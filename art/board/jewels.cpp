// The jewels and the bombs that they become: the parts of the living creatures, their still looks, and the
// glow behind a jewel that is about to become a bomb.
#include "art/board/bombs.h"
#include "art/kit/motion.h"
#include "art/kit/sheet.h"

#include <cmath>
#include <numbers>

namespace {
constexpr double CELL = 78;
constexpr double LARGE = 96; // what sticks out of the cell: arrows, rays, ears in mid-jump

// All parts of the six moving creatures. Each is painted around the same middle. They are in a single sheet,
// so that a board full of jewels is drawn in one batch.
void makeCreatureParts(const std::filesystem::path& folder) {
    // The pictures all have the same size and middle, so a skeleton can lay them over each other
    // without offsets, and swap eyes or mouths in place.
    const std::string base = "skeletons/creatures/";
    Sheet sheet(folder, base + "creatures");
    const auto add = [&](const std::string& name, const Sheet::Painter& painter) {
        sheet.add(base + name + ".png", LARGE, LARGE, painter);
    };
    const struct {
        const char* name;
        CreaturePart part;
    } parts[] = {{"Ears", CreaturePart::EARS},           {"Head", CreaturePart::HEAD},
                 {"Eyes", CreaturePart::EYES},           {"EyesShut", CreaturePart::EYES_SHUT},
                 {"EyesWild", CreaturePart::EYES_WILD},  {"Mouth", CreaturePart::MOUTH},
                 {"MouthOpen", CreaturePart::MOUTH_OPEN}};
    for (const JewelNames& names : JEWELS) {
        // File names are the jewel's word followed by the part's name, so a new entry here gives
        // one more picture for each jewel.
        for (const auto& [name, part] : parts)
            add(names.word + name, [&](Canvas& canvas) { paintCreaturePart(canvas, names.jewel, part); });
        for (const BombNames& bomb : BOMBS) {
            // The ghost's back is the same for all colours. It is added once, after the loops, as
            // "rainbow".
            if (bomb.bomb == Bomb::GHOST)
                continue;
            add(names.word + bomb.part,
                [&](Canvas& canvas) { paintBombBack(canvas, names.jewel, bomb.bomb, 0); });
        }
    }
    // The signs alone, without a creature. They don't depend on the jewel, so they stand outside
    // the jewel loop.
    for (const BombNames& bomb : BOMBS)
        if (bomb.bomb != Bomb::GHOST)
            sheet.add(base + "tip" + bomb.part + ".png", 48, 48,
                      [&](Canvas& canvas) { paintBombSign(canvas, bomb.bomb); });
    // RED only fills the parameter here; this one picture serves the ghosts of all jewels.
    add("rainbow", [](Canvas& canvas) { paintBombBack(canvas, Jewel::RED, Bomb::GHOST, 0); });
    add("crown", [](Canvas& canvas) { paintCrown(canvas, 36); });
}

// The light behind a jewel that is turning into a bomb. It has the shape of the bomb.
void paintBombGlow(Canvas& canvas, Jewel jewel, Bomb bomb, double time) {
    const double pulse = 1 + 0.06 * wave(time);
    canvas.placed({.scale = pulse, .opacity = 0.85}, [&] {
        const Color light = lighter(namesOf(jewel).color, 0.55);
        // The order has to be that of Bomb's values: row, column, surround, ghost. The star has
        // ten points and turns by 36 degrees in one cycle, which is 360 / 10, so it ends looking
        // as it began.
        const Shape shapes[] = {ellipse(45, 24), ellipse(24, 45), star(10, 45, 32, 6).turned(time * 36),
                                circle(40)};
        canvas.soft(shapes[static_cast<std::size_t>(bomb)], light, 4);
        // A smaller white core over the coloured light makes the middle look brightest.
        canvas.soft(shapes[static_cast<std::size_t>(bomb)].sized(0.8), WHITE, 5);
    });
}

// The names and frame counts are irregular, so they are written out for each colour and not put
// together by rule. There are only three shadows because makeJewelSheet paints no glow for the
// ghost.
struct BombRuns {
    const char* code; // stands for the colour in the frames' names
    int animation[4]; // number of frames for each bomb: row, column, surround, ghost
    const char* shadows[3];
    int shadow[3];
};
// Indexed with the Jewel's value, so the rows have to stay in that enum's order. The frame counts
// must fit whatever plays these names: a purple or other row can differ, such as the 12 frames for
// the column in the fourth row.
const BombRuns BOMB_RUNS[] = {
    {"HL", {11, 11, 7, 7}, {"HLHG_", "HLSG_", "HLFWG_"}, {11, 11, 7}},
    {"QW", {11, 11, 5, 6}, {"QWHG_", "QWSXG_", "QWFWG_"}, {11, 11, 5}},
    {"HM", {11, 11, 3, 6}, {"HMHXG_", "HMSXG_", "HMFWG_"}, {11, 11, 3}},
    {"XJ", {11, 12, 3, 5}, {"XJHX_", "XJSXG_", "XJFWG_"}, {11, 12, 3}},
    {"XX", {11, 11, 5, 11}, {"XXHXG_", "XXSXG_", "XXFWG_"}, {11, 11, 5}},
    {"TZ", {11, 11, 5, 9}, {"TZHXG_", "TZSXG_", "TZHGG_"}, {11, 11, 5}},
};

// Makes one sheet for a jewel: its still look, then for each bomb the moving creature, the tip and
// the glow. The file names come from BOMB_RUNS, and each glow has as many frames as its bomb in
// the present table.
void makeJewelSheet(const std::filesystem::path& folder, const JewelNames& names) {
    const BombRuns& runs = BOMB_RUNS[static_cast<std::size_t>(names.jewel)];
    const std::string base = "gameEffect/jewels/" + names.word + "/";
    Sheet sheet(folder, base + names.word);
    sheet.add(base + "yuansu_" + names.syllable + ".png", CELL, CELL,
              [&](Canvas& canvas) { paintCreature(canvas, names.jewel); });
    // The tips use another syllable for purple than the still picture does; the two names must not
    // be merged.
    const std::string tipSyllable = names.jewel == Jewel::PURPLE ? "zi" : names.syllable;
    const char* tips[] = {"tipheng", "tipsu", "tipfw"};
    const char* kinds[] = {"HX", "SX", "FW", "HG"};
    for (const BombNames& bomb : BOMBS) {
        const auto index = static_cast<std::size_t>(bomb.bomb);
        // For loops, in which the last frame is followed by the first.
        const auto looped = [](int count, double time) { return time * (count - 1) / count; };
        // With 11 frames, `looped` turns the last time, 1, into 10 / 11. Without it the first and
        // last frames would be equal and the movement would stop for one frame at each repeat.
        sheet.addRun(base + runs.code + kinds[index] + "00", 2, 1, runs.animation[index], LARGE, LARGE,
                     [&](Canvas& canvas, double time) {
                         paintBomb(canvas, names.jewel, bomb.bomb, Mood::CALM,
                                   looped(runs.animation[index], time));
                     });
        // Has to come before the lines below: `tips` and the shadow arrays have three entries, and
        // the ghost's index is 3.
        if (bomb.bomb == Bomb::GHOST)
            continue;
        sheet.add(base + tips[index] + tipSyllable + ".png", LARGE, LARGE,
                  [&](Canvas& canvas) { paintBombTip(canvas, bomb.bomb); });
        // Larger than LARGE, because the glow reaches 45 * 1.06 = 47.7 from the middle before it
        // is blurred. A picture of 96 would cut the blur off.
        sheet.addRun(base + runs.shadows[index], 2, 1, runs.shadow[index], 110, 110,
                     [&](Canvas& canvas, double time) {
                         paintBombGlow(canvas, names.jewel, bomb.bomb, looped(runs.shadow[index], time));
                     });
    }
}

void makeAngrySheet(const std::filesystem::path& folder, const JewelNames& names) {
    // In the order of Jewel's values, like BOMB_RUNS.
    const char* prefixes[] = {"FoxBow_", "QWBow_", "HeMaBow_", "XJBow_", "BearBow_", "RabBow_"};
    const std::string base = "gameEffect/jewels/" + names.word;
    Sheet sheet(folder, base);
    sheet.addRun(base + "/" + prefixes[static_cast<std::size_t>(names.jewel)], 2, 1, 3, CELL, CELL,
                 [&](Canvas& canvas, double time) {
                     // Three frames at times 0, 0.5 and 1 give -5, 0 and 5 degrees, a shake from
                     // side to side.
                     canvas.placed({.degrees = (time - 0.5) * 10},
                                   [&] { paintCreature(canvas, names.jewel, Mood::WILD); });
                 });
}

// Parts of light that are used for all colours.
void makeCommonSheet(const std::filesystem::path& folder) {
    const std::string base = "gameEffect/jewels/common/";
    Sheet sheet(folder, base + "common");
    sheet.add(base + "huangguantishi.png", CELL, CELL, [](Canvas& canvas) { paintCrown(canvas, 40); });
    sheet.addRun(base + "HGZD_00", 2, 1, 10, 110, 110, [](Canvas& canvas, double time) {
        paintBombGlow(canvas, Jewel::YELLOW, Bomb::GHOST, time * 0.9);
    });
    for (const bool column : {false, true}) {
        sheet.addRun(base + (column ? "liejiantou_" : "hangjiantou_"), 5, 0, 9, CELL, CELL,
                     [&](Canvas& canvas, double time) {
                         // The column's arrows are the row's arrows turned by 90 degrees, so both
                         // change together when the sign is redrawn.
                         canvas.placed({.degrees = column ? 90.0 : 0, .scale = 1.5 + 0.2 * wave(time * 0.9)},
                                       [&] { paintBombSign(canvas, Bomb::ROW); });
                     });
    }
    sheet.addRun(base + "FWEffect", 4, 1, 12, CELL, CELL, [](Canvas& canvas, double time) {
        for (int i = 0; i < 6; ++i) {
            const double size = 5 + 2.5 * wave(time + i / 6.0);
            // Twelve frames turn the ring in steps of 55 / 11 = 5 degrees. The step after the last
            // one would reach 60, where each star stands in its neighbour's first place, so the
            // turning goes on evenly.
            canvas.placed({.degrees = i * 60 + time * 55}, [&] {
                canvas.soft(star(4, size * 1.8, size * 0.5).at(0, -31), WHITE, 1.5);
                canvas.fill(star(4, size * 1.6, size * 0.45, 1).at(0, -31), hex(0xFFF3B0));
            });
        }
    });
    // A new bomb: a flash, then a ring and stars that fly outwards.
    sheet.addRun(base + "bianShen", 4, 1, 16, 150, 150, [](Canvas& canvas, double time) {
        // Gone at time 1 / 2.2, about 0.45; the limit keeps the opacity from becoming negative
        // afterwards.
        const double flash = std::max(0.0, 1 - time * 2.2);
        canvas.placed({.opacity = flash}, [&] { canvas.soft(circle(34 + 24 * time), WHITE, 7); });
        // Full until half time, then down to 0 at time 1, so that the last frame is empty.
        const double fade = time < 0.5 ? 1 : 2 - time * 2;
        // The root makes the start fast and the end slow: a quarter of the time covers half the
        // way.
        const double reach = std::sqrt(time);
        canvas.placed({.opacity = fade}, [&] {
            canvas.line(circle(20 + 44 * reach), hex(0xFFF0A8), 9 * (1 - time));
            for (int i = 0; i < 10; ++i) {
                const double distance = (24 + 42 * reach) * (i % 2 == 0 ? 1 : 0.78);
                // The order of these steps matters. The spark first spins around its own middle,
                // then moves outwards, and only then turns around the picture's middle to its
                // place among the ten. Odd sparks are smaller in reach, at 0.78 of the distance,
                // and form an inner ring.
                const Shape spark = star(i % 2 == 0 ? 5 : 4, 9 - 4 * time, 4 - 2 * time, 1)
                                        .turned(time * 120)
                                        .at(0, -distance)
                                        .turned(i * 36);
                canvas.soft(spark, hex(0xFFC22E), 2);
                canvas.fill(spark, i % 2 == 0 ? hex(0xFFD84A) : WHITE);
            }
        });
    });
}

struct GhostRuns {
    const char* jump;
    const char* crazy;
};
// Indexed with the Jewel's value. The fourth jump name doesn't follow the pattern of the others,
// so the names can't be derived from the colour's code.
const GhostRuns GHOST_RUNS[] = {{"HLJumpH", "HLCrazy"}, {"QWJumpH", "QWCrazy"}, {"HMJumpH", "HMCrazy"},
                                {"YLXJT", "XJCrazy"},   {"XXJumpH", "XXCrazy"}, {"TZJumpH", "TZCrazy"}};

void makeGhostSheets(const std::filesystem::path& folder) {
    const std::string base = "gameEffect/youl/";
    // All colours share this sheet for the wild ghosts, while each jump run below gets a sheet of
    // its own.
    Sheet crazy(folder, base + "youl");
    for (const JewelNames& names : JEWELS) {
        const GhostRuns& runs = GHOST_RUNS[static_cast<std::size_t>(names.jewel)];
        // Five frames at 0, 0.2, 0.4, 0.6 and 0.8; the step to 1 is the return to the first frame.
        crazy.addRun(base + runs.crazy, 4, 1, 5, LARGE, LARGE, [&](Canvas& canvas, double time) {
            paintBomb(canvas, names.jewel, Bomb::GHOST, Mood::WILD, time * 0.8);
        });
        Sheet jump(folder, base + runs.jump);
        jump.addRun(base + runs.jump, 4, 4, 15, LARGE, 130, [&](Canvas& canvas, double time) {
            const double height = 4 * time * (1 - time); // up and down again
            // The fourth power limits the squashing to the moments near the ground: 0.84 at height
            // 0, but already 0.99 at half height.
            const double squash = 1 - 0.16 * std::pow(1 - height, 4);
            // Width is divided by the factor that height is multiplied with, so the creature keeps
            // its area. It moves from y = 24 up to -20 and back.
            canvas.placed({.y = 24 - 44 * height, .scale = 0.95 / squash, .scaleY = 0.95 * squash},
                          [&] { paintCreature(canvas, names.jewel, Mood::WILD); });
        });
    }
}
} // namespace

// The jewel loop makes two sheets for each colour; the parts, the common light and the ghosts are
// called once, since they go through the jewels themselves or don't depend on them.
void makeArt(const std::filesystem::path& folder) {
    makeCreatureParts(folder);
    for (const JewelNames& names : JEWELS) {
        makeJewelSheet(folder, names);
        makeAngrySheet(folder, names);
    }
    makeCommonSheet(folder);
    makeGhostSheets(folder);
}
