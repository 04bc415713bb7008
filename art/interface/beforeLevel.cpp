// Pictures for the window before a level: the level's goal as a small scene, and the names of the hidden
// levels.
#include "art/board/animals.h"
#include "art/board/boss.h"
#include "art/board/pieces.h"
#include "art/interface/icons.h"
#include "art/interface/widgets.h"
#include "art/kit/gameTable.h"
#include "art/kit/lettering.h"
#include "art/kit/sheet.h"
#include "art/scenery/landscape.h"

namespace {
// The size of a goal picture. makeArt saves with it and paintGoalBox derives the frame and window
// from it.
constexpr double WIDTH = 560, HEIGHT = 190;

constexpr Landscape MEADOW = {.skyTop = hex(0x7CC8FF),
                              .skyBottom = hex(0xE4F7FF),
                              .far = hex(0xA9DDC0),
                              .meadow = hex(0x74C94A),
                              .horizon = 10};
constexpr Landscape FROST = {.skyTop = hex(0x6FB2F0),
                             .skyBottom = hex(0xE9F8FF),
                             .far = hex(0xBFDFF5),
                             .meadow = hex(0xD9F1FF),
                             .horizon = 0};
constexpr Landscape DUSK = {.skyTop = hex(0x5A3FA0),
                            .skyBottom = hex(0xFFB27A),
                            .far = hex(0x9C7AC4),
                            .meadow = hex(0x7B6AB0),
                            .horizon = 20};
constexpr Landscape NIGHT = {.skyTop = hex(0x14225E),
                             .skyBottom = hex(0x5673C4),
                             .far = hex(0x3C5796),
                             .meadow = hex(0x2F6B6A),
                             .horizon = 16,
                             .stars = true};

// Sets up a row of creatures, where x is the middle of the first and step the distance to the
// next. Those with an odd index stand 14 higher, which makes the row look less stiff.
void paintCrew(Canvas& canvas, const std::vector<Jewel>& crew, double x, double step, double scale) {
    for (std::size_t i = 0; i < crew.size(); ++i)
        canvas.placed({.x = x + static_cast<double>(i) * step, .y = i % 2 ? 20.0 : 34.0, .scale = scale},
                      [&] { paintCreature(canvas, crew[i]); });
}

// For levels without a special goal.
void paintJewelGoal(Canvas& canvas) {
    // Five creatures 100 apart, from -200 to 200, so the row is centred.
    paintCrew(canvas, {Jewel::BLUE, Jewel::GREEN, Jewel::RED, Jewel::YELLOW, Jewel::PURPLE}, -200, 100, 1.24);
}

// Whales wait below the ice.
void paintIceGoal(Canvas& canvas) {
    // The whale comes first, so that the plates of ice cover its lower part.
    canvas.placed({.x = -6, .y = 6, .scale = 1.02}, [&] { paintWhale(canvas); });
    // The plates form a shallow bowl, lower towards the middle. The one at {12, 70} is the lowest
    // and comes last, so that it lies over its neighbours.
    const Point plates[] = {{-226, 40}, {-148, 52}, {-70, 62}, {86, 62}, {164, 52}, {236, 40}, {12, 70}};
    for (const Point& plate : plates)
        canvas.placed({.x = plate.x, .y = plate.y, .scale = 0.95}, [&] { paintIce(canvas, 2); });
}

void paintBossGoal(Canvas& canvas) {
    canvas.placed({.y = 10, .scale = 1.02}, [&] { paintBoss(canvas); });
    // Two creatures on each side of the boss, at -214 and -126, and at 126 and 214.
    paintCrew(canvas, {Jewel::RED, Jewel::YELLOW}, -214, 88, 1);
    paintCrew(canvas, {Jewel::PURPLE, Jewel::GREEN}, 126, 88, 1);
}

// Pods fall into the basket.
void paintPodGoal(Canvas& canvas) {
    const Shape basket = blob({{-112, 34}, {0, 42}, {112, 34}, {92, 84}, {0, 92}, {-92, 84}});
    // The pods are painted before the basket, whose front then hides whatever reaches into it. The
    // middle one is still higher up, and the outer ones tilt by 62 / 5 = 12.4 degrees in opposite
    // directions.
    for (const double x : {-62.0, 0.0, 62.0})
        canvas.placed({.x = x, .y = x == 0 ? -40.0 : 10.0, .degrees = x / 5, .scale = 0.95},
                      [&] { paintPeapod(canvas); });
    canvas.body(basket, tint::WOOD, {.rim = 3, .depth = 8});
    // The weave is clipped to the basket. The upright strands draw together to 0.85 of their
    // distance at the bottom, as the basket itself gets narrower.
    canvas.within(basket, [&] {
        for (double x = -120; x <= 120; x += 24)
            canvas.line(curve({{x, 30}, {x * 0.85, 96}}), hex(0x7A4A20, 0.45), 4);
        canvas.line(curve({{-120, 58}, {0, 66}, {120, 58}}), hex(0x7A4A20, 0.45), 4);
    });
    paintCrew(canvas, {Jewel::BLUE}, -206, 0, 1.1);
    paintCrew(canvas, {Jewel::PINK}, 206, 0, 1.1);
}

// Hidden levels lie in the moonlight.
void paintMoonGoal(Canvas& canvas) {
    const Point moon{150, -50};
    // The blurred glow lies below the disc and is wider, so it shows as a ring around it.
    canvas.soft(circle(44).at(moon.x, moon.y), hex(0xFFF3B8, 0.55), 14);
    canvas.body(circle(30).at(moon.x, moon.y), hex(0xFFF0B0), {.rim = 0, .depth = 5});
    for (const double x : {-226.0, 232.0})
        canvas.placed({.x = x, .y = 62}, [&] { paintTree(canvas, 92, hex(0x2C6A63)); });
    canvas.placed({.x = -138, .y = 58}, [&] { paintHouse(canvas, 84, hex(0xB8503E), true); });
    paintCrew(canvas, {Jewel::BLUE, Jewel::RED, Jewel::PINK}, -36, 88, 1.05);
}

// The position in this list becomes the number in the file name, so the scene with the ice is
// always targetBkg2. A new goal belongs at the end, or the pictures after it change their meaning.
// makeArt takes the fields apart by position, so their order matters as well.
const struct {
    Color frame;
    Landscape land;
    Sheet::Painter scene;
} GOALS[] = {{tint::BLUE, MEADOW, paintJewelGoal},
             {hex(0x4FA8E8), FROST, paintIceGoal},
             {tint::PURPLE, DUSK, paintBossGoal},
             {tint::GREEN, MEADOW, paintPodGoal},
             {tint::BLUE, NIGHT, paintMoonGoal}};

// Puts a scene behind a window with a coloured frame. The frame is 552 by 182 and the window 534
// by 164, which leaves a border of 9 on all sides.
void paintGoalBox(Canvas& canvas, Color frame, const Landscape& land, const Sheet::Painter& scene) {
    canvas.body(box(WIDTH - 8, HEIGHT - 8, 28), frame, {.rim = 3, .depth = 5});
    const Shape window = box(WIDTH - 26, HEIGHT - 26, 20);
    // Clipping lets the scenes paint beyond the window. The shade follows the scene so that it
    // darkens the scene's edge too and makes the window look sunk in.
    canvas.within(window, [&] {
        paintSky(canvas, land);
        paintHills(canvas, land);
        scene(canvas);
        canvas.innerShade(window, clear(darker(frame, 0.9), 0.55), 0, 4, 4);
    });
    // Drawn after the clipping has ended, since otherwise the outer half of the line would be cut
    // off.
    canvas.line(window, clear(WHITE, 0.9), 3);
}

// The present for watching an advertisement. Its lid flies off.
void paintPresent(Canvas& canvas) {
    // The box is painted without its lid, which is a picture of its own so that it can move
    // separately. The shadow is the same shape, 7 lower.
    const Shape side = box(104, 74, 12).at(0, 8);
    canvas.soft(side.at(0, 7), clear(INK, 0.35), 4);
    canvas.body(side, tint::PURPLE, {.rim = 3, .depth = 7, .gloss = 0.3});
    canvas.body(circle(25).at(0, 10), tint::ORANGE, {.rim = 2.6, .depth = 4, .gloss = 0.5});
    canvas.placed({.y = 10, .scale = 0.72}, [&] { paintSign(canvas, Sign::PLAY); });
}

void paintPresentLid(Canvas& canvas) {
    // The two values of turn mirror one loop of the bow, both its tilt and its place. The lid and
    // the knot come later and cover the inner ends of the loops.
    for (const double turn : {-1.0, 1.0})
        canvas.body(leaf(24, 40).turned(turn * 52).at(turn * 17, -14), tint::GOLD, {.rim = 2.4, .depth = 4});
    canvas.body(box(120, 30, 10).at(0, 10), lighter(tint::PURPLE, 0.15),
                {.rim = 3, .depth = 5, .gloss = 0.4});
    canvas.body(circle(10).at(0, -4), tint::GOLD, {.rim = 2.4, .depth = 3});
}

// The slot for an item that can be taken into the level.
void paintPlace(Canvas& canvas) {
    paintField(canvas, hex(0xCFE9FB), 26);
    // The pale panel reaches from -92 to 40. In the picture of 210, whose lower edge is at 105,
    // this leaves a strip of 65 free below it.
    canvas.fill(box(canvas.width() - 22, 132, 18).at(0, -26), clear(WHITE, 0.55));
}

void paintPadlock(Canvas& canvas) {
    canvas.placed({.scale = 0.95}, [&] { paintLock(canvas); });
}

// The handle with which the player pulls up the rest of the window.
void paintPull(Canvas& canvas) {
    const Shape arrow = curve({{-26, 7}, {0, -8}}) + curve({{0, -8}, {26, 7}});
    // The same line twice: the light one is 8 thinner, so 4 of the dark one shows on either side
    // as a rim.
    canvas.line(arrow, hex(0x1D4F94), 17);
    canvas.line(arrow, hex(0xBDE4FF), 9);
}

// A name stands on a green or a blue ribbon, or on paper.
void makeName(const std::filesystem::path& file, const std::string& name, const std::string& words,
              double letter) {
    // The words are measured with the same look with which they are painted, so the picture fits
    // them. Its size therefore differs from name to name.
    const Lettering look = {.size = letter, .top = WHITE, .bottom = hex(0xFFF0A8), .rim = hex(0x14464A)};
    const Point size = letteringSize(words, look);
    savePicture(file, name, size.x, size.y, [&](Canvas& canvas) { paintLettering(canvas, words, look); });
}
} // namespace

// Saves the goal pictures and the names as single files, while the small parts of the window are
// added to one sheet.
void makeArt(const std::filesystem::path& folder) {
    int number = 1;
    for (const auto& [frame, land, scene] : GOALS)
        savePicture(
            folder, "ui/enterLevel/enterLevelUI_targetBkg" + std::to_string(number++) + ".png", WIDTH, HEIGHT,
            [&](Canvas& canvas) { paintGoalBox(canvas, frame, land, scene); }, 1.5);
    const std::string base = "ui/enterLevel/";
    Sheet sheet(folder, base + "enterLevel");
    sheet.add(base + "place.png", 180, 210, paintPlace);
    sheet.add(base + "lock.png", 76, 76, paintPadlock);
    sheet.add(base + "pull.png", 76, 40, paintPull);
    sheet.add(base + "present.png", 124, 100, paintPresent);
    sheet.add(base + "presentLid.png", 136, 84, paintPresentLid);
    // Counting starts again, as the hidden levels are numbered by their place in hideLevels and
    // not by their design. If that list began with 210, the name of design 210 would be 1.png, so
    // a new order in the table renames the pictures.
    number = 1;
    const nlohmann::json levels = gameTable("levelConfig.json"), names = gameTable("levelNames.json");
    for (const int design : levels.at("hideLevels")) {
        // The names are stored under the design as text. at throws if one is missing, so a hidden
        // level without a name stops the build of the art instead of leaving a gap.
        const nlohmann::json& words = names.at(std::to_string(design));
        const std::string name = "ui/enterLevel/hiddenLevelName/" + std::to_string(number++) + ".png";
        makeName(folder, name, words.at("english"), 35);
        // The Chinese picture has the same path below an additional folder, so both languages can
        // be found by one name. Its letters are a little larger.
        makeName(folder, "chinese/" + name, words.at("chinese"), 40);
    }
}
