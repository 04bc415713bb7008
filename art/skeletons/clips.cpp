// Small animations on the board for which clips are better than runs of frames: words that pop up, and boxes
// and doors that open.
#include "art/skeletons/layoutFile.h"

namespace {
// A word jumps in, glitters and leaves upwards.
constexpr auto POP_WORD = R"json({
    "parts": {
        "glow": {"sprite": "gameEffect/light/glow.png", "opacity": 0, "color": "#fff0a0", "blend": "add"},
        "word": {"sprite": "PICTURE", "opacity": 0},
        "sparkA": {"sprite": "gameEffect/light/spark.png", "at": [-WIDTH, 34], "opacity": 0,
                   "color": "#fff7c8"},
        "sparkB": {"sprite": "gameEffect/light/spark.png", "at": [WIDTH, -18], "opacity": 0,
                   "color": "#fff7c8"},
        "sparkC": {"sprite": "gameEffect/light/star.png", "at": [0, 52], "opacity": 0, "color": "#ffd84a"}
    },
    "clips": {
        "show": {
            "length": 78,
            "glow": {"scale": [[0, 1, 0.5], [14, 4.6, 1.7, "out"], [60, 5, 1.8]],
                     "opacity": [[0, 0], [8, 200], [60, 90], [72, 0]]},
            "word": {"scale": [[0, 0.2], [14, 1, "beyond"], [58, 1.03], [78, 1.15]],
                     "opacity": [[0, 0], [5, 255], [62, 255], [78, 0]],
                     "by": [[0, 0, -14], [14, 0, 0, "out"], [60, 0, 0], [78, 0, 40, "in"]],
                     "turn": [[0, -5], [14, 0, "beyond"]]},
            "sparkA": {"scale": [[12, 0.1], [22, 1], [34, 0.1]],
                       "opacity": [[11, 0, "hold"], [12, 255, "hold"], [34, 0]],
                       "turn": [[12, 0], [34, 90, "linear"]]},
            "sparkB": {"scale": [[22, 0.1], [32, 0.9], [44, 0.1]],
                       "opacity": [[21, 0, "hold"], [22, 255, "hold"], [44, 0]],
                       "turn": [[22, 0], [44, -90, "linear"]]},
            "sparkC": {"scale": [[30, 0.1], [40, 0.8], [52, 0.1]],
                       "opacity": [[29, 0, "hold"], [30, 255, "hold"], [52, 0]],
                       "turn": [[30, 0], [52, 72, "linear"]]}
        }
    }
}
)json";

// The box bursts open at once, since its gift is already on the way. The game gives the part "box_blue_1" the
// picture with the right colour.
constexpr auto GIFT_BOX = R"json({
    "parts": {
        "rays": {"at": [0, -6], "opacity": 0, "parts": {
            "ray1": {"sprite": "gameEffect/light/ray.png", "anchor": [0.5, 0], "rotation": -66,
                     "color": "#fff3a0", "scale": 0.5},
            "ray2": {"sprite": "gameEffect/light/ray.png", "anchor": [0.5, 0], "rotation": -33,
                     "color": "#ffd84a", "scale": 0.6},
            "ray3": {"sprite": "gameEffect/light/ray.png", "anchor": [0.5, 0], "color": "#fff3a0",
                     "scale": 0.65},
            "ray4": {"sprite": "gameEffect/light/ray.png", "anchor": [0.5, 0], "rotation": 33,
                     "color": "#ffd84a", "scale": 0.6},
            "ray5": {"sprite": "gameEffect/light/ray.png", "anchor": [0.5, 0], "rotation": 66,
                     "color": "#fff3a0", "scale": 0.5}}},
        "glow": {"sprite": "gameEffect/light/glow.png", "opacity": 0, "color": "#fff0a0", "blend": "add"},
        "box_blue_1": {"sprite": "icon/target/box_none.png"},
        "star1": {"sprite": "gameEffect/light/star.png", "opacity": 0, "color": "#ffd84a"},
        "star2": {"sprite": "gameEffect/light/star.png", "opacity": 0, "color": "#ff8fc0"},
        "star3": {"sprite": "gameEffect/light/star.png", "opacity": 0, "color": "#7ad0ff"},
        "star4": {"sprite": "gameEffect/light/star.png", "opacity": 0, "color": "#9aea5a"}
    },
    "clips": {
        "open": {
            "length": 36,
            "box_blue_1": {"scale": [[0, 1, 1], [3, 1.2, 1.2, "out"], [7, 0.3, 0.3, "in"]],
                           "opacity": [[3, 255], [7, 0]]},
            "glow": {"scale": [[0, 0.4], [10, 1.7, "out"], [32, 2]],
                     "opacity": [[0, 0], [5, 255], [32, 0]]},
            "rays": {"scale": [[2, 0.2], [14, 1, "out"], [36, 1.1]],
                     "opacity": [[2, 0], [7, 230], [20, 200], [36, 0]]},
            "star1": {"at": [[4, 0, 0], [32, -62, 44, "out"]],
                      "opacity": [[3, 0, "hold"], [4, 255], [22, 255], [36, 0]],
                      "turn": [[4, 0], [36, -220]], "scale": [[4, 0.3], [16, 0.8], [36, 0.4]]},
            "star2": {"at": [[4, 0, 0], [32, -26, 74, "out"]],
                      "opacity": [[3, 0, "hold"], [4, 255], [22, 255], [36, 0]],
                      "turn": [[4, 0], [36, -160]], "scale": [[4, 0.3], [16, 0.7], [36, 0.3]]},
            "star3": {"at": [[4, 0, 0], [32, 28, 72, "out"]],
                      "opacity": [[3, 0, "hold"], [4, 255], [22, 255], [36, 0]],
                      "turn": [[4, 0], [36, 160]], "scale": [[4, 0.3], [16, 0.7], [36, 0.3]]},
            "star4": {"at": [[4, 0, 0], [32, 64, 42, "out"]],
                      "opacity": [[3, 0, "hold"], [4, 255], [22, 255], [36, 0]],
                      "turn": [[4, 0], [36, 220]], "scale": [[4, 0.3], [16, 0.8], [36, 0.4]]}
        }
    }
}
)json";

// The present before a level jumps from time to time. When it is opened, its lid flies off, and it stays
// empty.
constexpr auto PRESENT = R"json({
    "parts": {
        "glow": {"sprite": "gameEffect/light/glow.png", "at": [0, 40], "opacity": 0, "color": "#fff0a0",
                 "blend": "add"},
        "ground": {"at": [0, -46], "parts": {
            "box": {"sprite": "ui/enterLevel/present.png", "at": [0, 46]},
            "lid": {"sprite": "ui/enterLevel/presentLid.png", "at": [0, 88]}}},
        "star1": {"sprite": "gameEffect/light/star.png", "opacity": 0, "color": "#ffd84a"},
        "star2": {"sprite": "gameEffect/light/star.png", "opacity": 0, "color": "#ff8fc0"},
        "star3": {"sprite": "gameEffect/light/star.png", "opacity": 0, "color": "#7ad0ff"}
    },
    "clips": {
        "idle": {
            "length": 150,
            "ground": {"grow": [[0, 1, 1], [8, 1.08, 0.9], [16, 0.95, 1.07], [26, 1.05, 0.95], [34, 1, 1]],
                       "by": [[8, 0, 0], [17, 0, 14, "out"], [25, 0, 0, "in"]]},
            "lid": {"by": [[12, 0, 0], [19, 0, 9, "out"], [27, 0, 0, "in"]],
                    "turn": [[12, 0], [19, -5], [27, 0]]}
        },
        "open": {
            "length": 60,
            "ground": {"grow": [[0, 1, 1], [10, 1.14, 0.82], [17, 0.92, 1.12], [26, 1.03, 0.97], [34, 1, 1]]},
            "lid": {"by": [[10, 0, 0], [40, 46, 96, "out"]], "turn": [[10, 0], [44, 150, "linear"]],
                    "opacity": [[28, 255], [44, 0]]},
            "glow": {"scale": [[10, 0.4], [24, 1.5, "out"], [60, 1.7]], "opacity": [[10, 0], [18, 255], [60, 0]]},
            "star1": {"at": [[12, 0, 40], [40, -62, 104, "out"]], "turn": [[12, 0], [44, -220]],
                      "opacity": [[11, 0, "hold"], [12, 255], [30, 255], [44, 0]], "scale": [[12, 0.3], [44, 0.6]]},
            "star2": {"at": [[12, 0, 40], [40, -14, 132, "out"]], "turn": [[12, 0], [44, 160]],
                      "opacity": [[11, 0, "hold"], [12, 255], [30, 255], [44, 0]], "scale": [[12, 0.3], [44, 0.7]]},
            "star3": {"at": [[12, 0, 40], [40, 60, 92, "out"]], "turn": [[12, 0], [44, 220]],
                      "opacity": [[11, 0, "hold"], [12, 255], [30, 255], [44, 0]], "scale": [[12, 0.3], [44, 0.5]]}
        }
    }
}
)json";

// The sack of apples is full at frame 0, and half full from frame 45 on. The frames between them show the
// hit.
constexpr auto APPLE_SACK = R"json({
    "parts": {
        "ground": {"at": [0, -36], "parts": {
            "sack": {"sprite": "gameEffect/element/sackFull.png", "at": [0, 36]}}},
        "apple": {"sprite": "gameEffect/element/ball.png", "at": [0, 16], "scale": 0.5, "visible": false}
    },
    "clips": {
        "hit": {
            "length": 50,
            "ground": {"grow": [[0, 1, 1], [6, 1.14, 0.82], [14, 0.94, 1.08], [22, 1.03, 0.97], [30, 1, 1]]},
            "sack": {"picture": [[8, "gameEffect/element/sackHalf.png"]]},
            "apple": {"visible": [[8, true], [42, false]],
                      "by": [[8, 0, 0], [22, 20, 46, "out"], [42, 34, -20, "in"]],
                      "turn": [[8, 0], [42, 320, "linear"]], "opacity": [[34, 255], [42, 0]]}
        }
    }
}
)json";

// The two halves of the rock door slide apart. They close again before the squashed elements have got their
// size back. Closing halves are drawn above these elements, and the frame must not be.
constexpr auto ROCK_DOOR = R"json({
    "parts": {
        "frame": {"sprite": "gameEffect/shibanmeng/shiban_04.png"},
        "left": {"sprite": "gameEffect/shibanmeng/slabLeft.png"},
        "right": {"sprite": "gameEffect/shibanmeng/slabRight.png"},
        "dust": {"sprite": "gameEffect/light/puff.png", "opacity": 0, "color": "#e8e2d8"}
    },
    "clips": {
        "open": {
            "length": 24,
            "left": {"by": [[0, 0, 0], [4, 3, 0], [20, -34, 0, "in"]],
                     "scale": [[4, 1, 1], [20, 0.1, 1, "in"]], "opacity": [[14, 255], [20, 0]]},
            "right": {"by": [[0, 0, 0], [4, -3, 0], [20, 34, 0, "in"]],
                      "scale": [[4, 1, 1], [20, 0.1, 1, "in"]], "opacity": [[14, 255], [20, 0]]},
            "dust": {"scale": [[2, 0.5], [24, 1.5, "out"]], "opacity": [[1, 0, "hold"], [2, 200], [24, 0]]}
        },
        "close": {
            "length": 18,
            "frame": {"visible": [[0, false]]},
            "left": {"by": [[0, -34, 0], [7, 3, 0, "in"], [11, 0, 0]],
                     "scale": [[0, 0.1, 1], [7, 1, 1, "in"]]},
            "right": {"by": [[0, 34, 0], [7, -3, 0, "in"], [11, 0, 0]],
                      "scale": [[0, 0.1, 1], [7, 1, 1, "in"]]},
            "dust": {"scale": [[7, 0.6], [18, 1.4, "out"]], "opacity": [[6, 0, "hold"], [7, 220], [18, 0]]}
        }
    }
}
)json";

// The whirlpool turns, and breathes a little.
constexpr auto WHIRL = R"json({
    "parts": {
        "pool": {"sprite": "gameEffect/xuanWo/pool.png"},
        "foam": {"sprite": "gameEffect/xuanWo/foam.png"}
    },
    "clips": {
        "turn": {
            "length": 120,
            "pool": {"scale": [[0, 1], [60, 1.08], [120, 1]]},
            "foam": {"turn": [[0, 0], [120, 360, "linear"]], "scale": [[0, 1], [60, 0.92], [120, 1]]}
        }
    }
}
)json";
// This layout holds no pictures of its own. It names the layout that makeArt writes from WHIRL,
// with .csb where saveLayout puts .layout.json, and plays the clip "turn" in it as a loop. So the
// path here must follow the name given to WHIRL, and "turn" must stay the key of its clip.
constexpr auto WHIRLPOOL = R"json({
    "parts": {"FileNode_1": {"layout": "gameEffect/xuanWo/bianXuanWo.csb", "loop": "turn"}}
}
)json";

// Fills the two placeholders of POP_WORD and saves the result, so that all words share one
// animation. `name` becomes the layout's file name and `picture` the file name of its PNG, and
// they may differ: "pingJiaWenZi1" shows praise1.png. `width` doesn't scale the picture. It only
// sets how far to the left and right the sparks A and B appear.
void makeWord(const std::filesystem::path& folder, const std::string& name, const std::string& picture,
              int width) {
    // The template goes in by value, so each word starts from an unchanged POP_WORD. The search is
    // case-sensitive. The path is put between quotes without any escaping, so a picture name must
    // not hold a quote or a backslash. WIDTH is replaced after this, so the name must not contain
    // that word either.
    const std::string text = replaced(POP_WORD, "PICTURE", "gameEffect/wenzi/" + picture + ".png");
    // The number put in is half the width less 30, so the sparks lie a little inside the ends of
    // the word. For 300 it is 300 / 2 - 30 = 120, which puts sparkA at [-120, 34] and sparkB at
    // [120, -18]. The template writes its own minus sign before the first WIDTH, so `width` must
    // be at least 60: with 50 the text would become "--5", which isn't a JSON number. An odd width
    // loses its half.
    saveLayout(folder, "gameEffect/wenzi/" + name, replaced(text, "WIDTH", std::to_string(width / 2 - 30)));
}
} // namespace

// Writes 18 layouts below `folder`: nine words, six from the other templates and three for ice.
// The calls only write and read nothing back, so their order doesn't matter, even for the two
// whirlpool layouts. An exception from saveLayout isn't caught here, so the first failure ends the
// run and leaves the files written before it in place.
void makeArt(const std::filesystem::path& folder) {
    // The last argument has to follow the picture when a word is redrawn with another width, or
    // its side sparks end up too far in or out. The nine words reach from 300, with sparks at 120
    // to each side, to 620, with sparks at 280.
    makeWord(folder, "pingJiaWenZi1", "praise1", 300);
    makeWord(folder, "pingJiaWenZi2", "praise2", 330);
    makeWord(folder, "pingJiaWenZi3", "praise3", 490);
    makeWord(folder, "pingJiaWenZi4", "praise4", 620);
    makeWord(folder, "shengLiWenZi", "victory", 410);
    // Layout and picture have the same name here. They don't collide in their folder, since one
    // ends in .layout.json and the other in .png.
    makeWord(folder, "fail", "fail", 560);
    makeWord(folder, "buShuJiangLiWenZi", "bonus", 600);
    makeWord(folder, "rewardLevelWelcom", "rewardLevel", 620);
    makeWord(folder, "muBiaoTiShi", "goal", 370);
    // The clip "open" has its last box key at frame 7, with opacity 0, while the stars reach full
    // opacity at frame 4. They thus start from behind a box that is still shrinking, and the
    // remaining frames up to 36 belong to light and stars.
    saveLayout(folder, "gameEffect/giftBox/openGiftBox", GIFT_BOX);
    // In "idle" the last key is at frame 34 of 150, so a repeated clip rests for 116 frames
    // between two jumps. The "ground" lies at -46 and the box in it at +46. The box thus stays
    // centred at 0, but is squashed from its foot, together with the lid. Both numbers have to
    // change together.
    saveLayout(folder, "skeletons/shipinglibao/shipinglibao", PRESENT);
    // The picture changes to the half-full sack at frame 8, the same frame at which the apple
    // becomes visible, so the apple seems to come out of the sack. It is hidden again at frame 42,
    // which is the last key, so the frames from 45 on show a sack at rest.
    saveLayout(folder, "gameEffect/newyuansu/applebag", APPLE_SACK);
    // "close" starts where "open" ends: halves 34 to each side, at a tenth of their width. A
    // change to one clip needs the same change in the other, or the door jumps between them. While
    // closing, the halves pass their places by 3 at frame 7 and settle at frame 11.
    saveLayout(folder, "gameEffect/shibanmeng/shibanmeng", ROCK_DOOR);
    // The foam turns by a full 360 degrees in 120 frames, and each scale ends at the value it
    // began with. That keeps the loop in WHIRLPOOL free of a jump at its end, so the first and
    // last keys must go on matching.
    saveLayout(folder, "gameEffect/xuanWo/bianXuanWo", WHIRL);
    saveLayout(folder, "gameEffect/xuanWo/xuanWo", WHIRLPOOL);
    // The element type is written out because `auto` would give a const char*, and two of those
    // can't be joined with +. Each name is used twice, for the layout and for its picture.
    for (const std::string ice : {"yicengbin", "ercengbin", "sancengbin"}) {
        // For "yicengbin" this writes gameEffect/ice/yicengbin.layout.json, which shows
        // gameEffect/element/yicengbin.png. The clip "default" has a length but no keys, so the
        // ice stands still for its 60 frames.
        saveLayout(folder, "gameEffect/ice/" + ice,
                   "{\"parts\": {\"ice\": {\"sprite\": \"gameEffect/element/" + ice +
                       ".png\"}}, \"clips\": {\"default\": {\"length\": 60}}}\n");
    }
}
