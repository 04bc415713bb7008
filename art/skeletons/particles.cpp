// Sparks, bubbles and confetti. The entries are described in engine/layout/README.md.
#include "art/skeletons/layoutFile.h"

#include <fstream>
#include <stdexcept>

namespace {
// One effect, held as the pieces of text from which `save` builds its file.
struct Style {
    // Becomes the file name. If two entries had the same name, the later file would replace the
    // earlier one.
    const char* name;
    const char* picture; // name in the sheet gameEffect/light
    // The remaining members of the JSON object, without its braces. The text must begin with a key
    // and end without a comma, because `save` writes a comma before it and the closing brace after
    // it.
    const char* rest;
};

// clang-format off
const Style STYLES[] = {
    // A comet from the step counter: its glowing head, the stars that fall behind it, and its landing.
    {"particle_bushuW", "glow",
     R"("count": 26, "life": [0.25, 0.4], "speed": [0, 25], "size": [34, 52], "endSize": 0.2,
        "color": "#fff3b0", "endColor": "#ff9a2e", "opacity": [230, 0], "blend": "add", "trails": true)"},
    {"particle_bushuG", "star",
     R"("count": 34, "life": [0.4, 0.7], "speed": [20, 80], "gravity": [0, -120], "size": [10, 22],
        "endSize": 0.2, "spin": [-240, 240], "color": "#fff7c8", "endColor": "#ffb52e", "trails": true)"},
    {"particle_bao", "spark",
     R"("count": 22, "lasts": 0, "life": [0.3, 0.5], "speed": [120, 330], "gravity": [0, -200],
        "size": [16, 34], "endSize": 0.2, "spin": [-200, 200], "color": "#fff7c8", "endColor": "#ff9a2e",
        "blend": "add")"},
    // Blasts
    {"particle_shssbao", "spark",
     R"("count": 60, "lasts": 0, "life": [0.45, 0.8], "speed": [160, 520], "gravity": [0, -240],
        "size": [14, 34], "endSize": 0.1, "spin": [-300, 300], "color": "#fff3b0", "endColor": "#ff6a2e",
        "blend": "add")"},
    {"particle_danbao", "star",
     R"("count": 26, "lasts": 0, "life": [0.4, 0.7], "speed": [140, 360], "gravity": [0, -420],
        "size": [12, 24], "endSize": 0.3, "spin": [-300, 300], "color": "#ffe05a",
        "endColor": "#ff5a2e")"},
    {"particle_baozhu", "streak",
     R"("count": 70, "lasts": 0.25, "life": [0.25, 0.45], "speed": [420, 900], "angle": [84, 96],
        "size": [30, 60], "endSize": 0.3, "rotation": -90, "color": "#fff3a0", "endColor": "#ff4a2e",
        "blend": "add")"},
    {"particle_baohuli", "star",
     R"("count": 16, "lasts": 0, "life": [0.35, 0.55], "speed": [90, 240], "gravity": [0, -260],
        "size": [10, 20], "endSize": 0.3, "spin": [-240, 240], "color": "#ff8a5a",
        "endColor": "#ffd84a")"},
    // Butterflies
    {"particle_hudielizi", "spark",
     R"("count": 18, "life": [0.4, 0.7], "speed": [10, 50], "gravity": [0, -60], "size": [8, 18],
        "endSize": 0.2, "color": "#c8f4ff", "endColor": "#7ad0ff", "blend": "add", "trails": true)"},
    {"particle_hudiefeiru", "spark",
     R"("count": 20, "lasts": 0, "life": [0.3, 0.55], "speed": [80, 260], "size": [12, 26],
        "endSize": 0.2, "color": "#d8f8ff", "endColor": "#58b8ff", "blend": "add")"},
    // Water
    {"particle_shuiPao", "bubble",
     R"("count": 5, "life": [0.9, 1.6], "speed": [8, 26], "angle": [60, 120], "area": [60, 50],
        "size": [6, 15], "endSize": 1.3, "opacity": [210, 0])"},
    {"paopao", "bubble",
     R"("count": 14, "life": [1.2, 2.2], "speed": [20, 60], "angle": [70, 110], "area": [70, 30],
        "size": [8, 22], "endSize": 1.2, "opacity": [230, 0])"},
    // Rewards and feasts
    {"particle_starG", "spark",
     R"("count": 20, "life": [0.4, 0.8], "speed": [10, 60], "size": [10, 24], "endSize": 0.2,
        "color": "#fff7c8", "endColor": "#ffc22e", "blend": "add", "trails": true)"},
    {"fx_yetibao_texture", "star",
     R"("count": 18, "lasts": 0, "life": [0.4, 0.7], "speed": [100, 280], "gravity": [0, -300],
        "size": [12, 26], "endSize": 0.3, "spin": [-240, 240], "color": "#ffe05a",
        "endColor": "#ffae2e")"},
    {"particle_qiandaostar", "star",
     R"("count": 16, "life": [0.6, 1.1], "speed": [30, 110], "gravity": [0, -90], "size": [8, 20],
        "endSize": 0.2, "spin": [-180, 180], "color": "#fff3a0", "endColor": "#ffb52e")"},
    {"particle_citylizi", "spark",
     R"("count": 18, "life": [1.2, 2.4], "speed": [8, 30], "area": [250, 210], "size": [8, 22],
        "endSize": 0.3, "color": "#fff7c8", "blend": "add")"},
    {"lihua", "leaf",
     R"("count": 70, "life": [2.2, 3.6], "speed": [40, 140], "angle": [250, 290], "gravity": [0, -50],
        "area": [720, 20], "size": [10, 20], "spin": [-260, 260], "color": "#ffd84a",
        "endColor": "#ff7ab0", "opacity": [255, 120])"},
};
// clang-format on

// Stars that drop from a jewel, in its colour.
const Style STAR_DROP = {"particle_star", "star",
                         R"("count": 12, "lasts": 0, "life": [0.5, 0.8], "speed": [60, 200],
        "gravity": [0, -420], "size": [12, 22], "endSize": 0.4, "spin": [-240, 240], "color": "COLOR")"};
// `name` is appended to "particle_star", and `color` takes the place of the word COLOR in the text
// of STAR_DROP. The first entry gives particle_starOrange with "color": "#ff6a4a". Another colour
// needs only another entry here.
const struct {
    const char* name;
    const char* color;
} STAR_COLORS[] = {{"Orange", "#ff6a4a"}, {"Green", "#7bdb3e"},  {"Blue", "#58b4f8"},
                   {"Yellow", "#ffd84a"}, {"Purple", "#b07af0"}, {"Pink", "#ff9ac8"}};

// Joins the text without parsing it, so a missing quote or comma in `rest` goes into the file
// unnoticed. The name and the rest are passed beside the style because the star drops share one
// style but differ in both; only the picture is taken from `style`.
void save(const std::filesystem::path& folder, const std::string& name, const Style& style,
          const std::string& rest) {
    const std::filesystem::path file = folder / "particles" / (name + ".particles.json");
    // An output stream does not create missing folders, so they have to exist before it opens the
    // file. Folders that are already there are left as they are.
    std::filesystem::create_directories(file.parent_path());
    std::ofstream out(file);
    // For paopao, the file begins with {"picture": "gameEffect/light/bubble.png", "count": 14.
    out << "{\"picture\": \"gameEffect/light/" << style.picture << ".png\", " << rest << "}\n";
    // The stream keeps text in a buffer, so a full disk may show only when that is flushed.
    // Closing first lets the test below notice this, as well as a file that could not be opened.
    out.close();
    if (!out)
        throw std::runtime_error("cannot write " + file.string());
}
} // namespace

// Writes one file for each entry of STYLES and one for each star colour. The first file that fails
// ends the function with an exception; the files before it stay on the disk.
void makeArt(const std::filesystem::path& folder) {
    for (const Style& style : STYLES)
        save(folder, style.name, style, style.rest);
    // The placeholder is in capitals, which sets it apart from the key "color" in the same text.
    for (const auto& [name, color] : STAR_COLORS)
        save(folder, std::string(STAR_DROP.name) + name, STAR_DROP, replaced(STAR_DROP.rest, "COLOR", color));
}
