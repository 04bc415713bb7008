// Buttons, panels and icons for every window.
#include "art/interface/icons.h"
#include "art/interface/widgets.h"
#include "art/kit/sheet.h"

namespace {
struct Named {
    const char* name;
    Color color;
};
// Other code picks colours by position: the wide buttons take entries 0 and 5, Green and Grey, and
// the bar fills take 0, 1 and 2. Append new colours at the end, since another order would silently
// change which pictures are made.
constexpr Named BUTTON_COLORS[] = {{"Green", tint::GREEN}, {"Orange", tint::ORANGE}, {"Blue", tint::BLUE},
                                   {"Red", tint::RED},     {"Purple", tint::PURPLE}, {"Grey", tint::GREY}};

const std::string COMMON = "ui/common/";

// Read twice: addParts paints each icon at its normal size and makeLargeThings at double size. A
// painter takes the canvas alone, so icons that also need a colour, a state or a sign are wrapped
// in a lambda that fixes it.
const struct {
    const char* name;
    Sheet::Painter painter;
} ICONS[] = {
    {"goldLeaf", paintGoldLeaf},
    {"greenLeaf", paintGreenLeaf},
    {"energy", paintEnergy},
    {"star", [](Canvas& canvas) { paintStar(canvas, true); }},
    {"starEmpty", [](Canvas& canvas) { paintStar(canvas, false); }},
    {"hand", paintHand},
    {"hammer", paintHammer},
    {"bag", paintBag},
    {"key", [](Canvas& canvas) { paintKeyIcon(canvas, tint::GOLD); }},
    {"gift", [](Canvas& canvas) { paintGift(canvas, tint::PURPLE); }},
    {"bottle", [](Canvas& canvas) { paintBottle(canvas, hex(0x4DB7F5)); }},
    {"phone", paintPhone},
    {"house", paintHouseIcon},
    {"tick", [](Canvas& canvas) { canvas.placed({.scale = 1.3}, [&] { paintSign(canvas, Sign::TICK); }); }},
    {"exchange",
     [](Canvas& canvas) { canvas.placed({.scale = 1.3}, [&] { paintSign(canvas, Sign::EXCHANGE); }); }},
    {"ban", [](Canvas& canvas) { paintSign(canvas, Sign::BAN); }},
};

// Each state goes through six colours in two sizes and one round shape, then two wide buttons and
// eleven signs: 18 + 2 + 11 = 31 pictures, so 62 for both states.
void addButtons(Sheet& sheet) {
    const struct {
        const char* name;
        double width, height;
    } sizes[] = {{"", 250, 92}, {"Small", 170, 72}};
    for (const bool pressed : {false, true}) {
        // The ending carries both the state and the extension, so the two pictures of a pair
        // differ in nothing else: buttonGreenSmall.png and buttonGreenSmallDown.png.
        const std::string ending = pressed ? "Down.png" : ".png";
        for (const auto& [name, color] : BUTTON_COLORS) {
            for (const auto& size : sizes) {
                // The painter refers to color and pressed instead of copying them, so it is valid
                // only during this round of the loops.
                sheet.add(COMMON + "button" + name + size.name + ending, size.width, size.height,
                          [&](Canvas& canvas) { paintButton(canvas, color, pressed); });
            }
            sheet.add(COMMON + "round" + name + ending, 80, 80,
                      [&](Canvas& canvas) { paintRoundButton(canvas, color, pressed); });
        }
        for (const auto& [name, color] : {BUTTON_COLORS[0], BUTTON_COLORS[5]})
            sheet.add(COMMON + "button" + name + "Wide" + ending, 360, 92,
                      [&](Canvas& canvas) { paintButton(canvas, color, pressed); });
        const struct {
            const char* name;
            Color color;
            Sign sign;
        } signs[] = {{"close", tint::RED, Sign::CLOSE},    {"back", tint::BLUE, Sign::BACK},
                     {"pause", tint::ORANGE, Sign::PAUSE}, {"play", tint::GREEN, Sign::PLAY},
                     {"plus", tint::GREEN, Sign::PLUS},    {"sound", tint::BLUE, Sign::SOUND},
                     {"music", tint::BLUE, Sign::MUSIC},   {"home", tint::ORANGE, Sign::HOME},
                     {"gear", tint::PURPLE, Sign::GEAR},   {"again", tint::GREEN, Sign::AGAIN},
                     {"info", tint::BLUE, Sign::INFO}};
        for (const auto& [name, color, sign] : signs) {
            sheet.add(COMMON + name + ending, 80, 80, [&](Canvas& canvas) {
                paintRoundButton(canvas, color, pressed);
                // The sign lies 4 points lower on a pressed button, at 1 instead of -3, and is
                // painted after the button so that it stays on top.
                canvas.placed({.y = pressed ? 1.0 : -3.0}, [&] { paintSign(canvas, sign); });
            });
        }
    }
}

void addParts(Sheet& sheet) {
    sheet.add(COMMON + "barFrame.png", 360, 42, paintBarFrame);
    // A fill is 14 points smaller than the frame in both directions, 346 by 28 against 360 by 42,
    // which leaves 7 points on each side when it is centred.
    for (const auto& [name, color] : {BUTTON_COLORS[0], BUTTON_COLORS[1], BUTTON_COLORS[2]})
        sheet.add(COMMON + "barFill" + name + ".png", 346, 28,
                  [&](Canvas& canvas) { paintBarFill(canvas, color); });
    sheet.add(COMMON + "tickBox.png", 60, 60, [](Canvas& canvas) { paintTickBox(canvas, false); });
    sheet.add(COMMON + "tickBoxOn.png", 60, 60, [](Canvas& canvas) { paintTickBox(canvas, true); });
    sheet.add(COMMON + "counter.png", 170, 50, paintCounter);
    sheet.add(COMMON + "badge.png", 40, 40, [](Canvas& canvas) {
        canvas.body(circle(16), tint::RED, {.rim = 2.5, .depth = 4, .gloss = 0.7});
    });
    sheet.add(COMMON + "sale.png", 88, 88, [](Canvas& canvas) {
        canvas.body(star(14, 41, 35, 3), tint::RED, {.rim = 2.5, .depth = 5, .gloss = 0.4});
        canvas.line(circle(29), hex(0xFFE3A0, 0.9), 2);
    });
    // Icons share the folder and the plain names with the sign buttons from addButtons, so a name
    // used there, such as close or play, must not appear in ICONS.
    for (const auto& [name, painter] : ICONS)
        sheet.add(COMMON + name + ".png", 76, 76, painter);
}

// The upper part of the gift, for the moment in which it opens.
void paintGiftLid(Canvas& canvas) {
    // Keeps the strip of the gift from y = -40 to 2. paintOpenGift keeps 0 to 40, so the two
    // pictures overlap by 2 points where they meet.
    canvas.within(box(76, 42).at(0, -19), [&] { paintGift(canvas, tint::PURPLE); });
}

void paintOpenGift(Canvas& canvas) {
    canvas.within(box(76, 40).at(0, 20), [&] { paintGift(canvas, tint::PURPLE); });
    // Covers y from -6 to 8 and is painted after the gift, so it hides the straight cut at y = 0.
    const Shape opening = ellipse(24, 7).at(0, 1);
    canvas.body(opening, hex(0x5B2C91), {.rim = 2.4, .depth = 0});
    canvas.within(opening, [&] { canvas.soft(ellipse(17, 5).at(0, 3), hex(0xFFF3A0), 3); });
}

void makeLargeThings(const std::filesystem::path& folder) {
    Sheet large(folder, "ui/large/large");
    const auto add = [&](const std::string& name, const Sheet::Painter& painter) {
        // An icon's square of 64 points becomes 128 and so leaves 11 points free on each side of
        // the picture.
        large.add("ui/large/" + name + ".png", 150, 150,
                  [&](Canvas& canvas) { canvas.placed({.scale = 2}, [&] { painter(canvas); }); });
    };
    for (const auto& [name, painter] : ICONS)
        add(name, painter);
    add("giftOpen", paintOpenGift);
    add("giftLid", paintGiftLid);
    for (const auto& [name, color] : BUTTON_COLORS) {
        large.add(std::string("ui/large/ribbon") + name + ".png", 480, 104,
                  [&](Canvas& canvas) { paintRibbon(canvas, color); });
    }
}

void makePanels(const std::filesystem::path& folder) {
    const struct {
        const char* name;
        double width, height;
    } panels[] = {{"panelLarge", 660, 900},
                  {"panelMedium", 640, 600},
                  {"panelSmall", 600, 380},
                  {"panelLevel", 712, 196}};
    for (const auto& [name, width, height] : panels)
        savePicture(folder, COMMON + name + ".png", width, height, paintPanel, 1.5);
    const struct {
        const char* name;
        double width, height;
    } fields[] = {{"fieldLarge", 560, 300},
                  {"fieldMedium", 560, 180},
                  {"fieldRow", 560, 104},
                  {"fieldSquare", 150, 150}};
    for (const auto& [name, width, height] : fields) {
        savePicture(
            folder, COMMON + name + ".png", width, height,
            [](Canvas& canvas) { paintField(canvas, hex(0xF6DDAE)); }, 1.5);
        savePicture(
            folder, COMMON + name + "Blue.png", width, height,
            [](Canvas& canvas) { paintField(canvas, hex(0xBFE3FA)); }, 1.5);
    }
}
} // namespace

// Both add functions fill the common sheet, while makeLargeThings opens a sheet of its own and
// makePanels saves single pictures. Other files define a function with this same signature, so
// only one of them can be linked into a program.
void makeArt(const std::filesystem::path& folder) {
    Sheet sheet(folder, COMMON + "common");
    addButtons(sheet);
    addParts(sheet);
    makeLargeThings(folder);
    makePanels(folder);
}
