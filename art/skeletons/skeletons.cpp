// Animations on the board with names: the six creatures, and everything that flashes and bursts. They use the
// pictures of the sheets skeletons/creatures and gameEffect/light.
#include "art/board/creatures.h"
#include "art/skeletons/creature.h"
#include "art/skeletons/layoutFile.h"

#include <array>
#include <cmath>
#include <nlohmann/json.hpp>
#include <numbers>

namespace {
using Json = nlohmann::ordered_json;

// Puts the file under skeletons/. The callers give a folder and a file name, such as
// "xiangzi/xiangzi".
void save(const std::filesystem::path& folder, const std::string& name, const std::string& text) {
    saveLayout(folder, "skeletons/" + name, text);
}

// Turns a colour into the form that the layouts use. The parts of the colour must lie between 0
// and 1: 0.5 becomes 127.5, is rounded to 128 and is written as 80. A part above 1 would need a
// third digit and push the last one out of the buffer.
std::string hexWord(Color color) {
    // Room for the #, six digits and the closing zero.
    char word[8];
    std::snprintf(word, sizeof word, "#%02x%02x%02x", static_cast<unsigned>(std::lround(color.red * 255)),
                  static_cast<unsigned>(std::lround(color.green * 255)),
                  static_cast<unsigned>(std::lround(color.blue * 255)));
    return word;
}

// Keeps one decimal, so that 31.714 is written as 31.7. Halves go away from zero: -0.25 becomes
// -0.3.
double rounded(double value) {
    return std::round(value * 10) / 10;
}

// Makes a skeleton that consists of parts of white light, and of animations that move and colour them.
class Effect {
public:
    // Parts begin with opacity 0, so a clip has to give opacity keys to each part that it wants to
    // show. The others can stay unmentioned, as the arc does in the clip "jihuo".
    void add(const std::string& part, const std::string& picture, bool adds = true) {
        json["parts"][part] = {{"sprite", "gameEffect/light/" + picture + ".png"}, {"opacity", 0}};
        if (adds)
            json["parts"][part]["blend"] = "add";
    }
    // The keys are written as in every layout: a list of [frame, value].
    void move(const std::string& clip, const std::string& part, const std::string& what, Json keys) {
        // The missing levels of the object are created on the way, so a clip exists from its first
        // call. A second call for the same track replaces its keys. A misspelt part is not noticed
        // here, since nothing compares it with the parts that were added.
        json["clips"][clip][part][what] = std::move(keys);
    }
    // The length lies beside the parts of the clip, so no part may be called "length".
    void setLength(const std::string& clip, int frames) { json["clips"][clip]["length"] = frames; }
    // The two colons are needed: inside the class, the name `save` means this method and hides the
    // function above.
    void save(const std::filesystem::path& folder, const std::string& name) const {
        ::save(folder, name, json.dump(1) + "\n");
    }

private:
    // The library reads a list of pairs that begin with strings as an object, and so this becomes
    // {"parts": {}, "clips": {}}. The keys given to `move` begin with frame numbers and therefore
    // stay arrays.
    Json json = {{"parts", Json::object()}, {"clips", Json::object()}};
};

// Joins the word used in names to the jewel whose colour is drawn. The word also serves as the
// name of a clip in the line and area blasts.
struct BlastName {
    const char* word; // part of the animation's name
    Jewel jewel;
};
// The red jewel goes by the word "orange". The words end up in clip and file names, so changing
// one changes what has to be asked for.
constexpr std::array<BlastName, 6> BLAST_NAMES = {{{"orange", Jewel::RED},
                                                   {"green", Jewel::GREEN},
                                                   {"blue", Jewel::BLUE},
                                                   {"yellow", Jewel::YELLOW},
                                                   {"purple", Jewel::PURPLE},
                                                   {"pink", Jewel::PINK}}};

// A beam that fills its column, beginning in the middle. Sparks run ahead of it.
void makeLineBlast(const std::filesystem::path& folder) {
    // One skeleton holds a clip for each of the six colours. The clips move the same eleven parts
    // and differ only in the colours.
    Effect effect;
    effect.add("glow", "beam", false); // if its colour were added, it would become white
    effect.add("beam", "beam");
    effect.add("flash", "glow");
    constexpr int SPARKS = 8;
    for (int i = 0; i < SPARKS; ++i)
        effect.add("spark" + std::to_string(i), i % 2 ? "star" : "spark", false);
    for (const BlastName& blast : BLAST_NAMES) {
        const std::string clip = blast.word;
        const Color color = namesOf(blast.jewel).color;
        // The last keys below lie at frame 32 or before it. A shorter clip would need earlier
        // keys, or the light would not have faded at its end.
        effect.setLength(clip, 32);
        effect.move(clip, "glow", "rotation", {{0, 90}});
        effect.move(clip, "glow", "color", {{0, hexWord(color)}});
        effect.move(clip, "glow", "scale", {{0, 0.2, 0.4}, {10, 2.9, 2.2, "out"}, {32, 3, 0.4}});
        effect.move(clip, "glow", "opacity", {{0, 255}, {18, 255}, {32, 0}});
        effect.move(clip, "beam", "rotation", {{0, 90}});
        // The core is lighter than the glow around it, and it fades at frame 28, before the glow
        // does at 32.
        effect.move(clip, "beam", "color", {{0, hexWord(lighter(color, 0.7))}});
        effect.move(clip, "beam", "scale", {{0, 0.2, 0.3}, {10, 2.8, 1.1, "out"}, {28, 2.9, 0.1}});
        effect.move(clip, "beam", "opacity", {{0, 255}, {16, 255}, {28, 0}});
        effect.move(clip, "flash", "color", {{0, hexWord(lighter(color, 0.4))}});
        effect.move(clip, "flash", "scale", {{0, 0.6}, {8, 1.5, "out"}, {22, 1.8}});
        effect.move(clip, "flash", "opacity", {{0, 255}, {22, 0}});
        // The sparks go in pairs: even ones fly to positive y, odd ones to negative y. Both of a
        // pair get the same x.
        for (int i = 0; i < SPARKS; ++i) {
            const std::string part = "spark" + std::to_string(i);
            const int side = i % 2 ? -1 : 1;
            // The division drops the remainder, so `i / 2` is the number of the pair. The pairs
            // reach 470, 380, 290 and 200. Spark 5 belongs to pair 2 and flies to -(470 - 180) =
            // -290.
            const int reach = side * (470 - i / 2 * 90);
            // Moves the pairs out of the middle line, to alternating sides: 8, -13, 18 and -23.
            const int x = (i / 2 % 2 ? -1 : 1) * (8 + 5 * (i / 2));
            effect.move(clip, part, "color", {{0, hexWord(lighter(color, i % 2 ? 0.15 : 0.6))}});
            effect.move(clip, part, "at", {{0, 0, 0}, {26, x, reach, "out"}});
            effect.move(clip, part, "rotation", {{0, 0}, {30, side * 200, "linear"}});
            effect.move(clip, part, "scale", {{0, 0.5}, {10, 1}, {30, 0.4}});
            effect.move(clip, part, "opacity", {{0, 255}, {20, 255}, {30, 0}});
        }
    }
    effect.save(folder, "baozha/baozha");
}

// Pieces that fly from the middle in all directions. The `colors` take turns.
void addBurst(Effect& effect, const std::string& clip, const std::vector<Color>& colors, int pieces,
              double reach, double startDegrees, int frames) {
    // Fills one clip of an effect that `addBurstParts` has prepared with the same number of
    // pieces. `colors` must not be empty, since its first entry is read and its size is a divisor.
    effect.setLength(clip, frames);
    effect.move(clip, "flash", "color", {{0, hexWord(lighter(colors[0], 0.5))}});
    // The flash grows with the burst: a reach of 112 gives a scale from 0.9 to 1.9. Times are
    // shares of the length and may fall between frames, as 24 * 0.4 = 9.6 does.
    effect.move(clip, "flash", "scale",
                {{0, rounded(reach / 130)}, {frames * 0.4, rounded(reach / 60), "out"}});
    effect.move(clip, "flash", "opacity", {{0, 255}, {frames * 0.55, 0}});
    // Takes the middle colour: the only one of one, or the second of three.
    effect.move(clip, "ring", "color", {{0, hexWord(lighter(colors[colors.size() / 2], 0.1))}});
    effect.move(clip, "ring", "scale", {{0, 0.1}, {frames * 0.75, reach / 80, "out"}});
    effect.move(clip, "ring", "opacity", {{0, 255}, {frames * 0.25, 230}, {frames * 0.75, 0}});
    for (int i = 0; i < pieces; ++i) {
        const std::string part = "piece" + std::to_string(i);
        // Spreads the pieces evenly and then shifts each by -8 to 8 degrees. The shift comes from
        // the index and not from chance, so every run writes the same file. With 8 pieces and a
        // start of 10, piece 1 lies at 10 + 45 + 3 - 8 = 50 degrees.
        const double angle = (startDegrees + i * 360.0 / pieces + (i * 37 % 17) - 8) * std::numbers::pi / 180;
        // From 65% to 100% of the reach. Piece 1 gets the remainder 3, and with a reach of 54 it
        // flies 54 * (0.65 + 0.35 * 3 / 9) = 41.4. The product is a floating-point number before
        // it is divided, so no fraction is lost.
        const double distance = reach * (0.65 + 0.35 * (i * 53 % 10) / 9);
        const double x = std::cos(angle) * distance;
        const double y = std::sin(angle) * distance;
        effect.move(
            clip, part, "color",
            {{0, hexWord(lighter(colors[static_cast<std::size_t>(i) % colors.size()], i % 2 ? 0.1 : 0.5))}});
        // A piece starts at 15% of its way, arrives after 70% of the time, then drifts a little
        // outwards and 14 down. Piece 1 from the examples above goes from (4, 4.8) to (26.6, 31.7)
        // and ends at (27.9, 17.7).
        effect.move(clip, part, "at",
                    {{0, rounded(x * 0.15), rounded(y * 0.15)},
                     {frames * 0.7, rounded(x), rounded(y), "out"},
                     {frames, rounded(x * 1.05), rounded(y - 14)}});
        // Neighbours turn in opposite directions, from angles 40 degrees apart.
        effect.move(clip, part, "rotation", {{0, i * 40}, {frames, i * 40 + (i % 2 ? 240 : -240), "linear"}});
        effect.move(clip, part, "scale", {{0, 0.35}, {frames * 0.3, 0.85}, {frames, 0.2}});
        effect.move(clip, part, "opacity", {{0, 255}, {frames * 0.65, 255}, {frames, 0}});
    }
}

// Must run before `addBurst`, with the same number of pieces: both build the names piece0, piece1
// and so on by themselves. The four pictures take turns, so pieces 0 and 4 look alike.
void addBurstParts(Effect& effect, int pieces) {
    effect.add("flash", "glow");
    effect.add("ring", "ring", false);
    constexpr std::array<const char*, 4> PICTURES = {"spark", "star", "dot", "shard"};
    for (int i = 0; i < pieces; ++i)
        effect.add("piece" + std::to_string(i), PICTURES[static_cast<std::size_t>(i) % 4], false);
}

// The sparks of a cleared jewel: the same burst in three arrangements.
void makeSparks(const std::filesystem::path& folder, const std::string& name,
                const std::vector<Color>& colors) {
    constexpr int PIECES = 8;
    Effect effect;
    addBurstParts(effect, PIECES);
    // The clips have these names in every file made here, whatever its colours are; the colour is
    // chosen by the file. The three differ in reach, first angle and, for the second, length.
    addBurst(effect, "yellowa", colors, PIECES, 54, 10, 24);
    addBurst(effect, "yellowb", colors, PIECES, 48, 34, 26);
    addBurst(effect, "yellowc", colors, PIECES, 60, 55, 24);
    effect.save(folder, name + "/" + name);
}

void makeAreaBlast(const std::filesystem::path& folder) {
    constexpr int PIECES = 14;
    Effect effect;
    addBurstParts(effect, PIECES);
    for (const BlastName& blast : BLAST_NAMES) {
        const Color color = namesOf(blast.jewel).color;
        // With three colours, the flash takes the jewel's own colour and the ring the lighter one
        // in the middle. The pieces go through all three.
        addBurst(effect, blast.word, {color, lighter(color, 0.4), hex(0xFFE07A)}, PIECES, 112, 0, 34);
    }
    effect.save(folder, "fanweibaozha/fanweibaozha_allcolor");
}

// The colours of all jewels, in the order of JEWELS. The list is built at the first call, so it
// does not depend on the order in which global objects are set up. The reference stays valid until
// the program ends.
const std::vector<Color>& rainbow() {
    static const std::vector<Color> COLORS = [] {
        std::vector<Color> all;
        for (const JewelNames& names : JEWELS)
            all.push_back(names.color);
        return all;
    }();
    return COLORS;
}

// The lightning of the ghost bomb: a flash where it starts, a spark that stays on the element that it has
// reached, and the arc between them.
void makeLightning(const std::filesystem::path& folder) {
    // Three clips share six parts: "jihuo" and "chixu" use the glow and the ring or sparks,
    // "dianliu" only the two arcs.
    Effect effect;
    effect.add("glow", "glow");
    effect.add("ring", "ring");
    effect.add("sparkA", "spark");
    effect.add("sparkB", "spark");
    effect.add("arcGlow", "bolt1");
    effect.add("arc", "bolt1", false);
    const std::string violet = "#b58cff", pale = "#f4ecff";

    effect.setLength("jihuo", 24);
    effect.move("jihuo", "glow", "color", {{0, violet}});
    effect.move("jihuo", "glow", "scale", {{0, 0.3}, {10, 1.4, "out"}, {24, 1.6}});
    effect.move("jihuo", "glow", "opacity", {{0, 255}, {24, 0}});
    effect.move("jihuo", "ring", "color", {{0, pale}});
    effect.move("jihuo", "ring", "scale", {{0, 0.1}, {20, 0.7, "out"}});
    effect.move("jihuo", "ring", "opacity", {{0, 255}, {20, 0}});

    // The scales end as they began, so the clip can repeat without a jump in size.
    effect.setLength("chixu", 30);
    effect.move("chixu", "glow", "color", {{0, violet}});
    effect.move("chixu", "glow", "scale", {{0, 0.85}, {8, 1}, {15, 0.85}, {23, 1}, {30, 0.85}});
    effect.move("chixu", "glow", "opacity", {{0, 220}});
    // The sparks turn against each other, and one shrinks while the other grows. Each turns by 90
    // degrees, so a repeat is seamless only if the picture looks the same after a quarter turn.
    effect.move("chixu", "sparkA", "rotation", {{0, 0}, {30, 90, "linear"}});
    effect.move("chixu", "sparkA", "scale", {{0, 1.2}, {15, 0.7}, {30, 1.2}});
    effect.move("chixu", "sparkA", "opacity", {{0, 255}});
    effect.move("chixu", "sparkB", "rotation", {{0, 45}, {30, -45, "linear"}});
    effect.move("chixu", "sparkB", "scale", {{0, 0.6}, {15, 1.1}, {30, 0.6}});
    effect.move("chixu", "sparkB", "opacity", {{0, 255}});

    // The lower end is at (0, 0).
    effect.setLength("dianliu", 16);
    // The loop variable is a string on purpose: comparing two plain character pointers would
    // compare addresses instead of letters.
    for (const std::string part : {"arcGlow", "arc"}) {
        const bool glows = part == "arcGlow";
        // Both arcs are raised by 129, which brings their lower end to the origin. Pictures of
        // another height would need another number here.
        effect.move("dianliu", part, "at", {{0, 0, 129}});
        effect.move("dianliu", part, "color", {{0, glows ? violet : pale}});
        effect.move("dianliu", part, "opacity", {{0, 255}});
        // Only the width of the glow grows. Its length stays 1, so its ends stay on those of the
        // arc.
        effect.move("dianliu", part, "scale", {{0, glows ? 1.7 : 1, 1}});
        // Gives [0, bolt1], [4, bolt2], [8, bolt3] and [12, bolt4], which divides the 16 frames
        // equally.
        Json looks = Json::array();
        for (int i = 0; i < 4; ++i)
            looks.push_back({i * 4, "gameEffect/light/bolt" + std::to_string(i + 1) + ".png"});
        effect.move("dianliu", part, "picture", looks);
    }
    effect.save(folder, "youlingxiao/youlingxiao");
}

void makeGhostBlast(const std::filesystem::path& folder) {
    constexpr int PIECES = 18;
    // The largest of the bursts, with one clip in the colours of all jewels.
    Effect effect;
    addBurstParts(effect, PIECES);
    addBurst(effect, "baozha", rainbow(), PIECES, 150, 0, 42);
    effect.save(folder, "fanweibaozha_youling/fanweibaozha_youling");
}

// The lotus: it sways a little, and opens into a cloud of petals.
constexpr auto LOTUS_SKELETON = R"json({
    "parts": {
        "flower": {"at": [0, -30], "parts": {
            "picture": {"sprite": "gameEffect/element/lotus.png", "at": [0, 30]}}},
        "burst": {"sprite": "gameEffect/lotus/lotus0001.png", "visible": false}
    },
    "clips": {
        "xiangzi": {"length": 40,
                    "flower": {"grow": [[0, 0.9, 1.1], [12, 1.06, 0.95], [24, 0.99, 1.01], [40, 1, 1]]}},
        "baokai": {"length": 36, "flower": {"visible": [[0, false]]},
                   "burst": {"visible": [[0, true]], "picture": LOOKS}}
    }
}
)json";

void makeLotus(const std::filesystem::path& folder) {
    // Nine pictures of 4 frames each: the last begins at frame 32 and fills the clip up to its
    // length of 36. The names have room for one digit only, so a tenth picture would need another
    // way to write the number.
    Json looks = Json::array();
    for (int i = 1; i <= 9; ++i)
        looks.push_back({(i - 1) * 4, "gameEffect/lotus/lotus000" + std::to_string(i) + ".png"});
    // LOOKS stands without quotes in the text, so the dumped list becomes an array there and not a
    // string.
    save(folder, "xiangzi/xiangzi", replaced(LOTUS_SKELETON, "LOOKS", looks.dump()));
}

void makeCreatures(const std::filesystem::path& folder) {
    // The frame of the blink differs from creature to creature, so that they do not blink
    // together.
    int blink = 70;
    for (const JewelNames& names : JEWELS) {
        std::string text = replaced(CREATURE_SKELETON, "LOOK", names.word);
        // The longer word has to go first. If BLINK were replaced before it, "BLINK+8" would turn
        // into "70+8", which is not a number in JSON.
        text = replaced(replaced(text, "BLINK+8", std::to_string(blink + 8)), "BLINK", std::to_string(blink));
        save(folder, names.skeleton + "/" + names.skeleton, text);
        // Keeps the frame between 5 and 224. Starting from 70, it goes on with 142, 214, 66, 138
        // and 210.
        blink = (blink + 67) % 220 + 5;
    }
}
} // namespace

// The steps do not depend on each other; each writes its own files.
void makeArt(const std::filesystem::path& folder) {
    makeCreatures(folder);
    makeLineBlast(folder);
    makeAreaBlast(folder);
    // A single colour makes a burst whose pieces differ only in how light they are.
    for (const BlastName& blast : BLAST_NAMES)
        makeSparks(folder, std::string("dianxiao") + blast.word, {namesOf(blast.jewel).color});
    makeSparks(folder, "dianxiaocaihong", rainbow());
    makeSparks(folder, "dianxiao", {hex(0xFFD54A), hex(0xFFFFFF), hex(0xC79BFF)});
    makeLightning(folder);
    makeGhostBlast(folder);
    makeLotus(folder);
}
