// The animations of those creatures on the board for which a run of frames isn't enough. board/beasts.cpp
// paints their parts. A cell is 78 points wide.
#include "art/skeletons/layoutFile.h"

#include <cmath>
#include <cstdio>
#include <numbers>
#include <vector>

namespace {
// Each state of the boss is a file of its own, with a different face and a single clip.
constexpr auto BOSS = R"json({
    "parts": {
        "aura": {"sprite": "gameEffect/light/glow.png", "opacity": 0, "color": "AURA", "scale": 1.5},
        "ground": {"at": [0, -68], "parts": {
            "feet": {"sprite": "gameEffect/boss/feet.png", "at": [0, 68]},
            "horns": {"sprite": "gameEffect/boss/horns.png", "at": [0, 68]},
            "trunk": {"sprite": "gameEffect/boss/trunk.png", "at": [0, 68]},
            FACE,
            "power": {"sprite": "gameEffect/boss/POWER.png", "at": [0, 36], "visible": false},
            "armLeft": {"sprite": "gameEffect/boss/arm.png", "at": [-50, 66], "scale": [-1, 1], "rotation": 22},
            "armRight": {"sprite": "gameEffect/boss/arm.png", "at": [50, 66], "rotation": -22}
        }}EXTRAS
    },
    "clips": {"default": {CLIP}}
}
)json";

// Goes into BOSS at the word FACE. It contains the words EYES and MOUTH itself, so makeBoss has to
// put it in before it replaces those.
constexpr auto FACE = R"json("eyes": {"sprite": "gameEffect/boss/EYES.png", "at": [0, 68]},
            "mouth": {"sprite": "gameEffect/boss/MOUTH.png", "at": [0, 68]})json";

// Two separate eyes, so that DIZZY can turn each by itself. The words EYES and MOUTH don't occur
// here, so the empty names of the dizzy look never reach the file.
constexpr auto DIZZY_FACE = R"json("eyeLeft": {"sprite": "gameEffect/boss/dizzyEye.png", "at": [-20, 86]},
            "eyeRight": {"sprite": "gameEffect/boss/dizzyEye.png", "at": [20, 86]},
            "mouth": {"sprite": "gameEffect/boss/mouthDizzy.png", "at": [0, 68]})json";

// A clip is the inside of an object: BOSS supplies the braces, and there is no comma at the end,
// so that more tracks can follow. The first number of a key is its time, counted like `length`.
// The tracks end at 150 with the values they have at 0, so the loop has no jump.
constexpr auto CALM = R"json("length": 150, "loops": true,
        "ground": {"grow": [[0, 1, 1], [75, 1.02, 0.97], [150, 1, 1]]},
        "eyes": {"by": [[0, 0, 0], [40, 0, 0], [48, -3, 0], [88, -3, 0], [98, 3, 0], [138, 3, 0], [150, 0, 0]]},
        "armLeft": {"turn": [[0, 0], [75, 7], [150, 0]]},
        "armRight": {"turn": [[0, 0], [75, -7], [150, 0]]})json";

// He gathers power between his hands, until he can hardly hold it.
constexpr auto CHARGING = R"json("length": 72, "loops": true,
        "aura": {"opacity": [[0, 90], [36, 170], [72, 90]]},
        "ground": {"grow": [[0, 1, 1], [36, 0.985, 1.02], [72, 1, 1]]},
        "power": {"visible": [[0, true]], "scale": [[0, 0.55], [36, 0.7], [72, 0.55]],
                  "turn": [[0, 0], [24, 120, "linear"], [48, 240, "linear"], [72, 360, "linear"]]},
        "armLeft": {"rotation": [[0, -42], [36, -36], [72, -42]]},
        "armRight": {"rotation": [[0, 42], [36, 36], [72, 42]]})json";

// The arms begin and end at -20 and 20, and ATTACK starts with the same angles, so they don't jump
// if it follows. The power turns by a third in each 8 at an even speed, and 360 degrees meet 0
// again.
constexpr auto BURSTING = R"json("length": 24, "loops": true,
        "aura": {"opacity": [[0, 190], [12, 255], [24, 190]], "scale": [[0, 1.55], [12, 1.7], [24, 1.55]]},
        "ground": {"by": [[0, 0, 0], [4, 2, 0], [8, -2, 1], [12, 2, 0], [16, -2, 0], [20, 1, 1], [24, 0, 0]]},
        "power": {"visible": [[0, true]], "scale": [[0, 1.05], [12, 1.3], [24, 1.05]],
                  "turn": [[0, 0], [8, 120, "linear"], [16, 240, "linear"], [24, 360, "linear"]]},
        "armLeft": {"rotation": [[0, -20], [12, -14], [24, -20]]},
        "armRight": {"rotation": [[0, 20], [12, 14], [24, 20]]})json";

// Needs the parts of DIZZY_FACE, as it moves eyeLeft and eyeRight, which spin against each other.
// Its length of 120 is also given to circlingStars in makeBoss; the two numbers have to stay equal
// for the stars to loop with the body.
constexpr auto DIZZY = R"json("length": 120, "loops": true,
        "ground": {"turn": [[0, -5], [60, 5], [120, -5]]},
        "eyeLeft": {"turn": [[0, 0], [40, 120, "linear"], [80, 240, "linear"], [120, 360, "linear"]]},
        "eyeRight": {"turn": [[0, 0], [40, -120, "linear"], [80, -240, "linear"], [120, -360, "linear"]]},
        "armLeft": {"turn": [[0, 24], [60, 6], [120, 24]]},
        "armRight": {"turn": [[0, -6], [60, -24], [120, -6]]})json";

// The power leaves his hands after 0.3 seconds. The game must let the object appear at the same time.
constexpr auto ATTACK = R"json("length": 36,
        "aura": {"opacity": [[0, 220], [17, 255], [30, 0]], "scale": [[0, 1.6], [17, 1.6], [30, 2.3, "out"]]},
        "ground": {"grow": [[0, 1, 1], [9, 1.1, 0.86], [17, 0.93, 1.13, "out"], [27, 1.03, 0.97], [36, 1, 1]]},
        "eyes": {"picture": [[28, "gameEffect/boss/eyes.png"]]},
        "mouth": {"picture": [[28, "gameEffect/boss/mouth.png"]]},
        "power": {"visible": [[0, true], [20, false]], "scale": [[0, 1.2], [9, 0.9], [20, 2, "out"]],
                  "by": [[9, 0, 0], [20, 0, 34, "out"]], "opacity": [[14, 255], [20, 0]]},
        "armLeft": {"rotation": [[0, -20], [9, -30], [17, 150, "out"], [24, 140], [36, 22]]},
        "armRight": {"rotation": [[0, 20], [9, 30], [17, -150, "out"], [24, -140], [36, -22]]})json";

// Plays once. The body and arms are back at a factor of 1 and a turn of 0 by 24, and the red tint
// is gone by 16, so he ends in his resting pose.
constexpr auto HIT = R"json("length": 24,
        "aura": {"opacity": [[0, 255], [12, 0]], "scale": [[0, 1], [12, 2, "out"]]},
        "ground": {"grow": [[0, 1, 1], [3, 1.13, 0.84], [10, 0.95, 1.06], [17, 1.02, 0.98], [24, 1, 1]],
                   "turn": [[0, 0], [4, -6], [11, 5], [18, -2], [24, 0]]},
        "trunk": {"color": [[0, "#ff9090"], [16, "#ffffff"]]},
        "armLeft": {"turn": [[0, 0], [4, 60], [24, 0]], "color": [[0, "#ff9090"], [16, "#ffffff"]]},
        "armRight": {"turn": [[0, 0], [4, -60], [24, 0]], "color": [[0, "#ff9090"], [16, "#ffffff"]]})json";

// He swells, bursts in a cloud, and his stars fall.
constexpr auto DEATH = R"json("length": 76,
        "aura": {"opacity": [[22, 0], [30, 255], [54, 0]], "scale": [[22, 1], [30, 1.8], [54, 2.6, "out"]]},
        "ground": {"grow": [[0, 1, 1], [5, 1.15, 0.8], [12, 0.95, 1.06], [20, 1.07, 1.07], [30, 1.24, 1.24],
                            [35, 0.3, 0.3, "in"]],
                   "turn": [[0, 0], [9, -7], [13, 7], [17, -8], [21, 8], [25, -9], [29, 9], [34, 0]],
                   "opacity": [[30, 255], [35, 0]]},
        "cloudA": {"opacity": [[29, 0, "hold"], [30, 235], [74, 0]], "scale": [[30, 1], [74, 3, "out"]],
                   "by": [[30, 0, 0], [74, -44, 20, "out"]]},
        "cloudB": {"opacity": [[29, 0, "hold"], [30, 235], [74, 0]], "scale": [[30, 1], [74, 3, "out"]],
                   "by": [[30, 0, 0], [74, 46, 8, "out"]]},
        "cloudC": {"opacity": [[29, 0, "hold"], [30, 235], [74, 0]], "scale": [[30, 1], [74, 3.2, "out"]],
                   "by": [[30, 0, 0], [74, 2, -38, "out"]]},
        "ring": {"opacity": [[29, 0, "hold"], [30, 255], [56, 0]], "scale": [[30, 0.3], [56, 1.5, "out"]]}STARS)json";

// Starts with a comma because it follows the closing brace of `ground` in BOSS. The parts lie
// outside `ground`, so they don't shrink and fade with the body, and their opacity of 0 hides them
// until DEATH shows them at 30. Their names have to match its tracks.
constexpr auto CLOUDS = R"json(,
        "ring": {"sprite": "gameEffect/light/ring.png", "opacity": 0, "color": "#fff0b0"},
        "cloudA": {"sprite": "gameEffect/light/puff.png", "opacity": 0, "color": "#dfe6ff"},
        "cloudB": {"sprite": "gameEffect/light/puff.png", "opacity": 0, "color": "#cfd8fa"},
        "cloudC": {"sprite": "gameEffect/light/puff.png", "opacity": 0, "color": "#eef2ff"})json";

// Formats as printf does, so a std::string has to come in through c_str(). The buffer holds 511
// characters and the final zero; longer text is cut there without a message, which would break the
// layout.
std::string text(const char* form, auto... values) {
    char buffer[512];
    std::snprintf(buffer, sizeof buffer, form, values...);
    return buffer;
}

// Names the parts star0, star1 and so on, as circlingStars and flyingStars name their tracks, so
// both calls need the same count. Each part brings its own leading comma and fits straight after
// another part; a count of 0 gives nothing. `rest` has to start with a comma too, unless it is
// empty.
std::string starParts(int count, const std::string& sheet, const std::string& rest) {
    std::string parts;
    for (int i = 0; i < count; ++i)
        parts += text(",\n        \"star%d\": {\"sprite\": \"gameEffect/%s/star.png\"%s}", i, sheet.c_str(),
                      rest.c_str());
    return parts;
}

// Stars that circle above the head; those behind are smaller.
std::string circlingStars(int count, int length, double y) {
    std::string clip;
    for (int star = 0; star < count; ++star) {
        std::string places, sizes;
        constexpr int STEPS = 12;
        // Step 12 is included, which makes 13 keys. The last is a full circle after the first, at
        // the same place, and so closes the loop.
        for (int step = 0; step <= STEPS; ++step) {
            // The second term spreads the stars evenly: with four of them, star 1 starts a quarter
            // of a circle after star 0.
            const double angle = 2 * std::numbers::pi * (double(step) / STEPS + double(star) / count);
            const char* const comma = step ? ", " : "";
            // The times are whole numbers: a length of 120 gives 0, 10, 20 and so on, and 96 gives
            // steps of 8. A length that 12 doesn't divide would make the steps uneven. The path
            // reaches 44 points to each side but 11 up and down, like a circle seen from a low
            // angle.
            places += text("%s[%d, %.1f, %.1f, \"linear\"]", comma, step * length / STEPS,
                           44 * std::cos(angle), y - 11 * std::sin(angle));
            // The sine is 1 at the lowest point of the path, which counts as the front, so a star
            // is largest there, at 1.12, and smallest at the highest, at 0.68. For y = 62 those
            // points are at 51 and 73.
            sizes += text("%s[%d, %.2f]", comma, step * length / STEPS, 0.9 + 0.22 * std::sin(angle));
        }
        // The two lists are joined with + and not through text(), because together they can be
        // longer than its buffer: for the boss they come to more than 511 characters.
        clip += text(",\n        \"star%d\": {\"at\": [", star) + places + "], \"scale\": [" + sizes + "]}";
    }
    return clip;
}

std::string flyingStars(int count, int from, int to) {
    std::string clip;
    for (int star = 0; star < count; ++star) {
        // The 0.3 turns the whole ring, so that none of the boss's seven stars flies out level.
        // Star 0 goes off at 360 * 0.3 / 7, about 15 degrees.
        const double angle = 2 * std::numbers::pi * (star + 0.3) / count;
        const double x = 92 * std::cos(angle), y = 80 * std::sin(angle);
        // For star 0 with `from` 30 and `to` 76: hidden up to 29, it shows at once at 30, flies
        // from the middle to (89, 21) by 53, then falls to (102, -19) and fades from 62 on. `to`
        // has to be more than 14 after `from`, or the keys are out of order.
        clip += text(
            ",\n        \"star%d\": {\"opacity\": [[%d, 0, \"hold\"], [%d, 255], [%d, 255], [%d, 0]], "
            "\"turn\": [[%d, 0], [%d, 300]], "
            "\"at\": [[%d, 0, 0], [%d, %.0f, %.0f, \"out\"], [%d, %.0f, %.0f, \"in\"]]}",
            star, from - 1, from, to - 14, to, from, to, from, (from + to) / 2, x, y, to, x * 1.15, y - 40);
    }
    return clip;
}

// The rows in makeBoss fill these fields by position, so their order matters. Those with a default
// come last, so that a row can stop early.
struct BossLook {
    const char* file;
    const char* eyes; // empty: dizzy
    const char* mouth;
    std::string clip;
    std::string extras;
    const char* aura = "#ff8a3c";
    // Needed even where the clip keeps the power hidden, because BOSS has that part in each look.
    const char* power = "powerFull";
};

// Fills the template BOSS once for each look. The words to be replaced are in capitals, which
// keeps them apart from names in the JSON such as `power` and `eyes`.
void makeBoss(const std::filesystem::path& folder) {
    // The clip and the extras of a row belong together. The dizzy look has four stars in both and
    // the dead one seven, which fly from 30, when DEATH bursts him, to 76, its length.
    const BossLook looks[] = {
        {"idleNew", "eyes", "mouth", CALM, ""},
        {"ready1New", "eyesAngry", "mouthGrim", CHARGING, "", "#ffc85a", "power"},
        {"ready2N", "eyesWild", "mouthOpen", BURSTING, "", "#ff4a2a"},
        {"yunNew", "", "", DIZZY + circlingStars(4, 120, 62), starParts(4, "boss", "")},
        {"attackN", "eyesWild", "mouthOpen", ATTACK, "", "#ff4a2a"},
        {"hitnew", "eyesShut", "mouthOpen", HIT, "", "#fff3c0"},
        {"deadN", "eyesShut", "mouthDizzy", replaced(DEATH, "STARS", flyingStars(7, 30, 76)),
         CLOUDS + starParts(7, "boss", ", \"opacity\": 0"), "#fff3c0"},
    };
    for (const BossLook& look : looks) {
        // An empty string begins with the zero character, so `*look.eyes` is false for it and
        // picks DIZZY_FACE. This step comes first because FACE brings in the words that the next
        // one replaces.
        std::string file = replaced(BOSS, "FACE", *look.eyes ? FACE : DIZZY_FACE);
        file = replaced(replaced(file, "EYES", look.eyes), "MOUTH", look.mouth);
        file = replaced(replaced(file, "AURA", look.aura), "POWER", look.power);
        // These long pieces go in last, so that the replacements above don't search them. A clip
        // therefore has to arrive finished, like DEATH, whose STARS is already filled in the
        // table.
        file = replaced(replaced(file, "EXTRAS", look.extras), "CLIP", look.clip);
        saveLayout(folder, std::string("gameEffect/boss/") + look.file, file);
    }
}

// The egg is whole, then cracked, and then a fox looks out. At the end, five foxes jump out of it.
// `jumpHightest` only says how long `jump` takes to its highest point, where the foxes leave the egg.
constexpr auto EGG = R"json({
    "parts": {
        "light": {"sprite": "gameEffect/light/glow.png", "at": [0, 4], "opacity": 0, "color": "#fff0a0"},
        "ground": {"at": [0, -28], "parts": {
            "fox": {"sprite": "gameEffect/element/yuansu_hong.png", "at": [0, 31], "scale": 0.56, "visible": false},
            "egg": {"sprite": "gameEffect/newyuansu/egg.png", "at": [0, 28]},
            "top": {"sprite": "gameEffect/newyuansu/eggTop.png", "at": [0, 28], "visible": false}}},
        "nest": {"sprite": "gameEffect/newyuansu/nest.png"}
    },
    "clips": {
        "whole": {"length": 160, "loops": true,
            "ground": {"turn": [[0, 0], [110, 0], [116, -4], [124, 4], [132, -3], [140, 0], [160, 0]]}},
        "qilai1": {"length": 24,
            "ground": {"grow": [[0, 1, 1], [4, 1.14, 0.84], [12, 0.94, 1.08], [18, 1.02, 0.98], [24, 1, 1]]},
            "egg": {"picture": [[4, "gameEffect/newyuansu/eggCracked.png"]]},
            "light": {"opacity": [[3, 0], [6, 220], [20, 0]], "scale": [[3, 0.4], [20, 0.9, "out"]]}},
        "maozi1idle": {"length": 90, "loops": true,
            "egg": {"picture": [[0, "gameEffect/newyuansu/eggCracked.png"]]},
            "ground": {"turn": [[0, 0], [40, 0], [46, -7], [54, 7], [62, -5], [70, 3], [78, 0], [90, 0]]}},
        "qilai2": {"length": 26,
            "ground": {"grow": [[0, 1, 1], [4, 1.14, 0.84], [12, 0.94, 1.08], [18, 1.02, 0.98], [26, 1, 1]]},
            "egg": {"picture": [[0, "gameEffect/newyuansu/eggCracked.png"], [4, "gameEffect/newyuansu/eggBottom.png"]]},
            "fox": {"visible": [[4, true]], "by": [[4, 0, -12], [16, 0, 2, "beyond"]]},
            "top": {"visible": [[4, true]], "by": [[4, 0, 0], [16, 2, 17, "beyond"]], "turn": [[4, 0], [16, 9, "beyond"]]},
            "light": {"opacity": [[3, 0], [6, 220], [20, 0]], "scale": [[3, 0.4], [20, 0.9, "out"]]}},
        "maozi2idle": {"length": 80, "loops": true,
            "egg": {"picture": [[0, "gameEffect/newyuansu/eggBottom.png"]]},
            "fox": {"visible": [[0, true]], "by": [[0, 0, 2], [20, 0, -3], [40, 0, 2], [60, 0, -3], [80, 0, 2]]},
            "top": {"visible": [[0, true]], "by": [[0, 2, 17], [20, 2, 12], [40, 2, 17], [60, 2, 12], [80, 2, 17]],
                    "turn": [[0, 9], [20, 5], [40, 9], [60, 13], [80, 9]]}},
        "jump": {"length": 60,
            "egg": {"picture": [[0, "gameEffect/newyuansu/eggBottom.png"], [44, "gameEffect/newyuansu/egg.png"]]},
            "ground": {"grow": [[0, 1, 1], [10, 1.2, 0.74], [18, 0.9, 1.16, "out"], [30, 1, 1], [43, 0.8, 0.8], [44, 0.2, 0.2],
                                [56, 1, 1, "beyond"]]},
            "fox": {"visible": [[0, true], [22, false]], "by": [[0, 0, 2], [10, 0, -6], [22, 0, 38, "out"]]},
            "top": {"visible": [[0, true], [42, false]], "by": [[0, 2, 17], [10, 2, 8], [24, 16, 62, "out"], [42, 34, 20, "in"]],
                    "turn": [[0, 9], [10, 5], [42, 200]], "opacity": [[32, 255], [42, 0]]},
            "light": {"opacity": [[10, 0], [20, 255], [44, 0]], "scale": [[10, 0.5], [22, 1.2, "out"], [44, 1.3]]}},
        "jumpHightest": {"length": 24}
    }
}
)json";

// The satchel is asleep, and then awake with a bomb. In `magic`, the bomb leaves it after half a second.
constexpr auto SATCHEL = R"json({
    "parts": {
        "light": {"sprite": "gameEffect/light/glow.png", "at": [0, 14], "opacity": 0, "color": "#ffd06a"},
        "ground": {"at": [0, -36], "parts": {
            "flap": {"sprite": "gameEffect/newyuansu/satchelFlap.png", "at": [0, 38], "visible": false},
            "bomb": {"at": [0, 50], "scale": 0.9, "visible": false, "parts": {
                "ball": {"sprite": "gameEffect/newyuansu/bomb.png"},
                "spark": {"sprite": "gameEffect/light/spark.png", "at": [17, 26], "scale": 0.4, "color": "#ffe05a"}}},
            "bag": {"sprite": "gameEffect/newyuansu/satchelAsleep.png", "at": [0, 36]}}}
    },
    "clips": {
        "idle1": {"length": 140, "loops": true,
            "ground": {"grow": [[0, 1, 1], [70, 1.03, 0.96], [140, 1, 1]]}},
        "bianshen": {"length": 28,
            "ground": {"grow": [[0, 1, 1], [4, 1.16, 0.8], [12, 0.92, 1.1], [20, 1.03, 0.97], [28, 1, 1]]},
            "bag": {"picture": [[5, "gameEffect/newyuansu/satchelAwake.png"]]},
            "flap": {"visible": [[5, true]]},
            "bomb": {"visible": [[5, true]], "by": [[5, 0, -20], [18, 0, 0, "beyond"]]},
            "light": {"opacity": [[3, 0], [7, 230], [22, 0]], "scale": [[3, 0.4], [22, 1, "out"]]}},
        "idle2": {"length": 48, "loops": true,
            "bag": {"picture": [[0, "gameEffect/newyuansu/satchelAwake.png"]]},
            "flap": {"visible": [[0, true]]},
            "ground": {"grow": [[0, 1, 1], [24, 1.02, 0.97], [48, 1, 1]]},
            "bomb": {"visible": [[0, true]], "by": [[0, 0, 0], [12, 0, 3], [24, 0, 0], [36, 0, 3], [48, 0, 0]],
                     "turn": [[0, -4], [24, 4], [48, -4]]},
            "spark": {"scale": [[0, 0.35], [6, 0.6], [12, 0.3], [20, 0.65], [28, 0.4], [36, 0.6], [48, 0.35]],
                      "turn": [[0, 0], [24, 90, "linear"], [48, 180, "linear"]]}},
        "magic": {"length": 56,
            "bag": {"picture": [[0, "gameEffect/newyuansu/satchelAwake.png"], [42, "gameEffect/newyuansu/satchelAsleep.png"]]},
            "flap": {"visible": [[0, true], [42, false]]},
            "ground": {"grow": [[0, 1, 1], [20, 1.22, 0.72], [28, 0.86, 1.2, "out"], [36, 1.04, 0.95], [42, 1.08, 0.9],
                                [50, 0.98, 1.03], [56, 1, 1]],
                       "turn": [[0, 0], [6, 4], [10, -4], [14, 4], [18, 0]]},
            "bomb": {"visible": [[0, true], [30, false]], "by": [[0, 0, 0], [20, 0, -8], [30, 0, 26, "out"]],
                     "scale": [[0, 0.9], [20, 0.9], [30, 0.4]]},
            "spark": {"scale": [[0, 0.4], [20, 1.1], [30, 1.4]], "turn": [[0, 0], [30, 240, "linear"]]},
            "light": {"opacity": [[16, 0], [28, 255], [46, 0]], "scale": [[16, 0.5], [30, 1.3, "out"], [46, 1.4]]}}
    }
}
)json";

// One picture serves both wings, as the left one mirrors it with a scale of -1. Both take the same
// keys, folding to a quarter of their width at 8 and open again at 16, so they beat together.
constexpr auto BUTTERFLY = R"json({
    "parts": {
        "left": {"sprite": "gameEffect/newyuansu/hudieWing.png", "scale": [-1, 1]},
        "right": {"sprite": "gameEffect/newyuansu/hudieWing.png"},
        "body": {"sprite": "gameEffect/newyuansu/hudieBody.png"}
    },
    "clips": {
        "fly": {"length": 16, "loops": true,
            "left": {"grow": [[0, 1, 1], [8, 0.25, 1], [16, 1, 1]]},
            "right": {"grow": [[0, 1, 1], [8, 0.25, 1], [16, 1, 1]]}}
    }
}
)json";

// A slime after a hit: it sways and sees stars.
const std::string DIZZY_SLIME = R"json({
    "parts": {
        "ground": {"at": [0, -32], "parts": {
            "slime": {"sprite": "gameEffect/maoqiu/slime_dizzy.png", "at": [0, 32]}}}STARS
    },
    "clips": {"default": {"length": 96, "loops": true,
        "ground": {"turn": [[0, -7], [48, 7], [96, -7]]}MOVES}}
}
)json";

// The whale begins as it was on the board, seen from above. Then it turns over, blows, and stretches for its
// jump.
constexpr auto WHALE = R"json({
    "parts": {
        "ring": {"sprite": "gameEffect/light/ring.png", "opacity": 0, "color": "#c8f0ff"},
        "spoutLeft": {"sprite": "gameEffect/light/puff.png", "at": [-32, 44], "opacity": 0, "color": "#e6f8ff"},
        "spoutRight": {"sprite": "gameEffect/light/puff.png", "at": [-32, 44], "opacity": 0, "color": "#e6f8ff"},
        "spoutMiddle": {"sprite": "gameEffect/light/puff.png", "at": [-32, 44], "opacity": 0, "color": "#ffffff"},
        "above": {"sprite": "temp/whale.png", "rotation": -90},
        "side": {"sprite": "gameEffect/whale/side.png", "scale": [-1, 1], "visible": false}
    },
    "clips": {
        "leave": {"length": 72,
            "above": {"scale": [[0, 1, 1], [14, 0.1, 0.68, "in"]], "visible": [[14, false]]},
            "side": {"visible": [[14, true]],
                     "scale": [[14, -1.05, 0.15], [26, -1, 1, "beyond"], [34, -1.05, 0.92], [42, -0.97, 1.06], [50, -1, 1],
                               [60, -1.12, 0.8], [72, -1, 1.33, "out"]]},
            "ring": {"opacity": [[13, 0, "hold"], [14, 230], [38, 0]], "scale": [[14, 0.7, 0.3], [38, 1.9, 0.8, "out"]]},
            "spoutLeft": {"opacity": [[33, 0, "hold"], [34, 255], [56, 0]], "scale": [[34, 0.4], [56, 1.2]],
                          "by": [[34, 0, 0], [46, -24, 52, "out"], [56, -46, 26, "in"]]},
            "spoutRight": {"opacity": [[33, 0, "hold"], [34, 255], [56, 0]], "scale": [[34, 0.4], [56, 1.2]],
                           "by": [[34, 0, 0], [46, 24, 52, "out"], [56, 46, 26, "in"]]},
            "spoutMiddle": {"opacity": [[33, 0, "hold"], [34, 255], [56, 0]], "scale": [[34, 0.4], [56, 1.1]],
                            "by": [[34, 0, 0], [50, 0, 72, "out"]]}}
    }
}
)json";
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeBoss(folder);
    // The clips of the egg are made to follow each other. qilai2 leaves the fox at (0, 2) and the
    // top at (2, 17) with a turn of 9; maozi2idle begins and ends there, and jump starts from
    // there. If one of these keys moves, the others have to move with it.
    saveLayout(folder, "gameEffect/newyuansu/maozi", EGG);
    // idle2 and magic set the awake bag, the flap and the bomb at 0, because the parts by
    // themselves show the satchel asleep. magic hides the bomb at 30 and goes back to the sleeping
    // bag at 42, so it ends with the picture that idle1 shows.
    saveLayout(folder, "gameEffect/newyuansu/bowmonster", SATCHEL);
    saveLayout(folder, "gameEffect/newyuansu/hudie", BUTTERFLY);
    // The two views change places at 14, when both are nearly flat: the one from above has shrunk
    // to a tenth, and the one from the side starts at 0.15 of its height. The x scale of the side
    // view is negative in all its keys, which keeps it mirrored.
    saveLayout(folder, "gameEffect/whale/whale", WHALE);
    // The count of 3 stands in both calls, and 96 is the length of the clip in DIZZY_SLIME, so a
    // change has to be made in both places. STARS and MOVES each follow a closing brace there,
    // where the leading commas are needed.
    saveLayout(folder, "gameEffect/maoqiu/vertiginous",
               replaced(replaced(DIZZY_SLIME, "STARS", starParts(3, "maoqiu", ", \"scale\": 0.8")), "MOVES",
                        circlingStars(3, 96, 30)));
}
