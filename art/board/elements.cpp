// The still pictures of everything on the board, and the icons of a level's goals.
#include "art/board/animals.h"
#include "art/board/bombs.h"
#include "art/board/boss.h"
#include "art/board/pieces.h"
#include "art/interface/icons.h"
#include "art/interface/widgets.h"
#include "art/kit/sheet.h"

namespace {
constexpr double CELL = 78;

// How far a hat sits from the middle of a jewel.
Point hatPlace(Jewel jewel) {
    // In the order of the Jewel enum, with y counted upwards. The canvas counts it downwards, so
    // addJewels negates it: red's hat is painted at 23.59 and -21.07.
    constexpr Point PLACES[] = {{23.59, 21.07}, {23, 21.33},    {22.79, 18.05},
                                {23.73, 19.24}, {24.25, 19.39}, {22, 21.66}};
    return PLACES[static_cast<std::size_t>(jewel)];
}

// Jewels at rest, some of them with the sign of the bomb that their group would make, or with the hat of one
// that changes its colour.
void addJewels(Sheet& sheet) {
    // Indexed by the value of the bomb, so the order must follow that enum.
    const char* bombPrefixes[] = {"hengzadan", "suzadan", "fanwei", "zadan"};
    for (const JewelNames& names : JEWELS) {
        for (const bool changes : {false, true}) {
            // Builds the name from an optional "bian", the prefix and the syllable. For "hong"
            // this gives "yuansu_hong.png", "bianyuansu_hong.png" with the hat, and
            // "hengzadanhong.png" with the first bomb's sign. A null bomb means a plain jewel.
            const auto add = [&](const std::string& prefix, const BombNames* bomb) {
                const std::string name = "gameEffect/element/" + std::string(changes ? "bian" : "") + prefix +
                                         names.syllable + ".png";
                // The painter holds references to this call's parameters, so it may run only until
                // the call returns. The order of painting is that of the layers: the creature, the
                // bomb's sign, and the hat on top.
                sheet.add(name, CELL, CELL, [&](Canvas& canvas) {
                    paintCreature(canvas, names.jewel);
                    if (bomb)
                        paintBombTip(canvas, bomb->bomb);
                    const Point hat = hatPlace(names.jewel);
                    if (changes)
                        canvas.placed({.x = hat.x, .y = -hat.y}, [&] { paintHat(canvas, names.jewel); });
                });
            };
            add("yuansu_", nullptr);
            for (const BombNames& bomb : BOMBS)
                add(bombPrefixes[static_cast<std::size_t>(bomb.bomb)], &bomb);
        }
    }
}

void makeElementSheet(const std::filesystem::path& folder) {
    Sheet sheet(folder, "gameEffect/element/element");
    addJewels(sheet);
    const auto add = [&](const std::string& name, const Sheet::Painter& painter) {
        sheet.add("gameEffect/element/" + name + ".png", CELL, CELL, painter);
    };
    const char* ice[] = {"yicengbin", "ercengbin", "sancengbin"};
    // The number of layers counts from 1, the table from 0. The painter refers to the loop
    // variable, so it has to run before the next step of the loop.
    for (int layers = 1; layers <= 3; ++layers)
        add(ice[layers - 1], [&](Canvas& canvas) { paintIce(canvas, layers); });
    for (int layers = 1; layers <= 5; ++layers)
        add("xuekuai" + std::to_string(layers), [&](Canvas& canvas) { paintSnow(canvas, layers); });
    add("ball", paintApple);
    add("peapod", paintPeapod);
    add("pig", paintPig);
    // The lambda is needed because paintShrub has a further parameter with a default value, and
    // defaults are lost when a function is passed by name. The same goes for paintLotus.
    add("poison", [](Canvas& canvas) { paintShrub(canvas); });
    add("zhaLan", paintCage);
    add("lotus", [](Canvas& canvas) { paintLotus(canvas); });
    add("key", paintNumberedKey);
    add("jinyezi", [](Canvas& canvas) { canvas.placed({.scale = 1.15}, [&] { paintGoldLeaf(canvas); }); });
    add("lvyezi", [](Canvas& canvas) { canvas.placed({.scale = 1.15}, [&] { paintGreenLeaf(canvas); }); });
    // The sack is in a layout, which shows these pictures one after another.
    add("sackFull", [](Canvas& canvas) { paintAppleSack(canvas, 2); });
    add("sackHalf", [](Canvas& canvas) { paintAppleSack(canvas, 1); });
}

void makeRockDoors(const std::filesystem::path& folder) {
    const std::string base = "gameEffect/shibanmeng/";
    Sheet sheet(folder, base + "shibanmeng");
    // The numbers in the file names don't follow the states: state 1 is stored as "shiban_04",
    // state 4 as "shiban_01".
    const int pictureOfState[] = {4, 5, 6, 1, 2, 3};
    for (int state = 1; state <= 6; ++state) {
        sheet.add(base + "shiban_0" + std::to_string(pictureOfState[state - 1]) + ".png", CELL, CELL,
                  [&](Canvas& canvas) { paintRockDoor(canvas, state); });
    }
    // The halves that slide apart and together.
    sheet.add(base + "slabLeft.png", CELL, CELL, [](Canvas& canvas) { paintRockSlab(canvas, true); });
    sheet.add(base + "slabRight.png", CELL, CELL, [](Canvas& canvas) { paintRockSlab(canvas, false); });
}

// Pictures that the game loads as single files.
void makeSinglePictures(const std::filesystem::path& folder) {
    // Takes the name without its ending and the size of a cell unless told otherwise. The paths
    // are given in full, because these pictures go to several folders.
    const auto save = [&](const std::string& name, const Sheet::Painter& painter, double width = CELL,
                          double height = CELL) {
        savePicture(folder, name + ".png", width, height, painter);
    };
    const std::string target = "icon/target/";
    const char* bladeSyllables[] = {"hong", "lv", "lan", "huang", "zhi", "fen"};
    // The end of the blade that is fixed to the hub is at 0.53 and 0.24 of the picture, from the lower left
    // corner.
    const auto saveBlade = [&](const std::string& syllable, const Jewel* jewel) {
        save(
            target + "fengcheyezi" + syllable,
            [&](Canvas& canvas) {
                // Moves the origin to the blade's fixed end. The canvas counts from the middle, so
                // 0.53 of the width becomes 0.03 * 34 = 1.02 to the right, and 0.24 from below
                // becomes 0.26 * 50 = 13 downwards. If the size of the picture changes, these two
                // factors must change with it.
                canvas.placed({.x = 0.03 * 34, .y = 0.26 * 50}, [&] {
                    // Without a jewel the blade is pale and bears no sign. The pointer is checked
                    // here and again before the sign, since both uses read through it.
                    paintWindmillBlade(canvas, jewel ? namesOf(*jewel).color : PALE_BLADE);
                    if (jewel)
                        canvas.placed({.x = 1, .y = -22}, [&] { paintEmblem(canvas, *jewel, 15); });
                });
            },
            34, 50);
    };
    for (const JewelNames& names : JEWELS) {
        // A named constant, because several painters want a pointer to the jewel, and null has a
        // meaning of its own there: no particular colour.
        const Jewel jewel = names.jewel;
        save(target + "yuansu_" + names.syllable, [&](Canvas& canvas) { paintCreature(canvas, jewel); });
        save(target + "color_snow_" + names.word, [&](Canvas& canvas) { paintColorSnow(canvas, &jewel); });
        save(target + "door_" + names.word, [&](Canvas& canvas) { paintDoorSign(canvas, &jewel); });
        save(target + "box_" + names.word, [&](Canvas& canvas) {
            canvas.placed({.scale = 1.12}, [&] { paintGift(canvas, names.color); });
            canvas.placed({.y = 16}, [&] { paintEmblem(canvas, jewel, 25); });
        });
        save(
            "temp/caps/" + names.word, [&](Canvas& canvas) { paintHat(canvas, jewel); }, 56, 56);
        saveBlade(bladeSyllables[static_cast<std::size_t>(jewel)], &jewel);
    }
    saveBlade("bai", nullptr);
    save(target + "box_none",
         [&](Canvas& canvas) { canvas.placed({.scale = 1.12}, [&] { paintGift(canvas, tint::CREAM); }); });
    save(target + "fengcheyuan", paintWindmillHub, 24, 24);
    save(target + "door_none", [](Canvas& canvas) { paintDoorSign(canvas, nullptr); });
    // Three cells wide and one high.
    save(target + "door_blank", paintDoorFrame, 234, 78);

    // The painter is of the sheet's own type here, so that functions and lambdas can stand side by
    // side in one table. Some goals differ from the piece of the same name on the board: "ball"
    // shows the half-full sack, not a single apple.
    const struct {
        const char* name;
        Sheet::Painter painter;
    } goals[] = {
        {"peapod", paintPeapod},
        {"ercengbin", [](Canvas& canvas) { paintIce(canvas, 2); }},
        {"xuekuai1", [](Canvas& canvas) { paintSnow(canvas, 1); }},
        {"zhaLan", paintCage},
        {"poison", [](Canvas& canvas) { paintShrub(canvas); }},
        {"pig", paintPig},
        {"ball", [](Canvas& canvas) { paintAppleSack(canvas, 1); }},
        {"wuyefengche", [](Canvas& canvas) { paintWindmill(canvas, 5); }},
        {"shiyefengche", [](Canvas& canvas) { paintWindmill(canvas, 4); }},
        {"sanyefengche", [](Canvas& canvas) { paintWindmill(canvas, 3); }},
        {"zhadangoal",
         [](Canvas& canvas) {
             // Lines in both directions, so that the outline differs from that of the sun bomb at a glance.
             const Shape arrow = polygon({{-37, 0},
                                          {-22, -19},
                                          {-22, -10},
                                          {22, -10},
                                          {22, -19},
                                          {37, 0},
                                          {22, 19},
                                          {22, 10},
                                          {-22, 10},
                                          {-22, 19}},
                                         3);
             // The double arrow joined with itself after a quarter turn makes a cross with four
             // heads. It's one shape, so the rim runs around the outside and not across the
             // middle.
             canvas.body(arrow + arrow.turned(90), tint::GOLD, {.rim = 1.8, .depth = 4});
             paintAllColors(canvas, circle(19));
         }},
        {"fwzhadangoal",
         [](Canvas& canvas) {
             canvas.placed({.scale = 0.9}, [&] {
                 // The back can't be painted without a jewel, so one is named, although the goal
                 // counts bombs of each colour. The pinwheel, painted over it, says so.
                 paintBombBack(canvas, Jewel::RED, Bomb::SURROUND, 0);
                 paintAllColors(canvas, circle(29));
             });
         }},
        {"youlgoal",
         [](Canvas& canvas) {
             canvas.placed({.scale = 0.95}, [&] {
                 paintBombBack(canvas, Jewel::PURPLE, Bomb::GHOST, 0);
                 paintCrown(canvas, 40);
             });
         }},
        {"score", [](Canvas& canvas) { canvas.placed({.scale = 1.15}, [&] { paintStar(canvas, true); }); }},
        {"boss1", [](Canvas& canvas) { canvas.placed({.scale = 0.48}, [&] { paintBoss(canvas); }); }},
        {"lotus", [](Canvas& canvas) { paintLotus(canvas); }},
        {"door", paintDoorPost},
        {"hedgehog",
         [](Canvas& canvas) { canvas.placed({.y = -2, .scale = 0.94}, [&] { paintHedgehog(canvas); }); }},
        {"color_snow", [](Canvas& canvas) { paintColorSnow(canvas, nullptr); }},
        {"slime",
         [](Canvas& canvas) { canvas.placed({.y = -2, .scale = 0.95}, [&] { paintSlime(canvas); }); }},
        {"bear", [](Canvas& canvas) { canvas.placed({.scale = 0.31}, [&] { paintWhale(canvas); }); }},
        {"tusudiban",
         [](Canvas& canvas) {
             const Shape plate = circle(36);
             canvas.body(plate, hex(0xFFEFCB), {.rim = 2, .depth = 5});
             canvas.line(circle(32), hex(0xE2B870), 2.5);
         }},
    };
    for (const auto& [name, painter] : goals)
        save(target + name, painter);

    save("ui/test/key", [](Canvas& canvas) {
        canvas.placed({.scale = 1.15}, [&] { paintKeyIcon(canvas, hex(0xFFBE2B)); });
    });
    save("ui/test/lock", paintLock);
    save("ui/test/box", [](Canvas& canvas) { paintChest(canvas, false); });
    save("ui/test/boxOpen", [](Canvas& canvas) { paintChest(canvas, true); });
    for (int number = 0; number <= 9; ++number) {
        const std::string text = std::to_string(number);
        save(
            "ui/test/x" + text, [&](Canvas& canvas) { canvas.text(text, 25, hex(0xE0502A), WHITE, 1.5); }, 26,
            30);
    }
    save("ui/test/target", [](Canvas& canvas) {
        // Four corners around a cell that a bomb will reach.
        Shape corners;
        // One corner, turned by 0, 90, 180 and 270 degrees and gathered in a single shape, so that
        // the glow and both lines below follow the same path.
        for (int i = 0; i < 4; ++i)
            corners = corners + curve({{-33, -18}, {-33, -28}, {-28, -33}, {-18, -33}}).turned(i * 90.0);
        canvas.soft(corners, hex(0xFFF0A0), 4);
        // The wide dark line must come before the narrow bright one. What stays visible of it is
        // an edge of (9 - 5.5) / 2 = 1.75 on both sides, which sets the mark off from light and
        // dark pieces alike.
        canvas.line(corners, hex(0xB5471A), 9);
        canvas.line(corners, hex(0xFFE05A), 5.5);
    });
    save(
        "ui/common/ban", [](Canvas& canvas) { paintSign(canvas, Sign::BAN); }, 76, 76);
}
} // namespace

// The three steps share nothing but the folder and write under different names, so their order
// doesn't matter.
void makeArt(const std::filesystem::path& folder) {
    makeElementSheet(folder);
    makeRockDoors(folder);
    makeSinglePictures(folder);
}
