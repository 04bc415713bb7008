#pragma once

// The moving creature of all jewels: the parts and animations are the same for all six. "LOOK" is replaced by
// the word for the colour ("red"), and "BLINK" by the frame at which the creature blinks. That is different
// for each colour, so that a board doesn't blink all at once. `back` is behind the creature of a bomb, and
// `sign` in front of it: the arrows of a future bomb, or the crown of a ghost bomb. `ground` is squashed and
// stretched from the feet up, and `face` turns around its middle.
constexpr auto CREATURE_SKELETON = R"json({
    "parts": {
        "back": {"sprite": "skeletons/creatures/LOOKRow.png", "visible": false},
        "ground": {"at": [0, -34], "parts": {
            "face": {"at": [0, 34], "parts": {
                "ears": {"sprite": "skeletons/creatures/LOOKEars.png"},
                "head": {"sprite": "skeletons/creatures/LOOKHead.png"},
                "eyes": {"sprite": "skeletons/creatures/LOOKEyes.png"},
                "mouth": {"sprite": "skeletons/creatures/LOOKMouth.png"}}}}},
        "sign": {"sprite": "skeletons/creatures/tipRow.png", "visible": false}
    },
    "clips": {
        "idle": {
            "length": 240,
            "ground": {"grow": [[0, 1, 1], [60, 1.02, 0.975], [120, 1, 1], [180, 1.02, 0.975], [240, 1, 1]]},
            "ears": {"by": [[0, 0, 0], [60, 0, -1.2], [120, 0, 0], [180, 0, -1.2], [240, 0, 0]]},
            "eyes": {"picture": [[BLINK, "skeletons/creatures/LOOKEyesShut.png"],
                                 [BLINK+8, "skeletons/creatures/LOOKEyes.png"]]}
        },

        // What the jewel's group would make
        "tishi_heng": {
            "length": 48,
            "face": {"by": [[0, 0, 0], [12, 2.5, 0], [36, -2.5, 0], [48, 0, 0]]},
            "sign": {"visible": [[0, true]], "at": [[0, 18, -27]], "grow": [[0, 1], [24, 1.14], [48, 1]]}
        },
        "tishi_shu": {
            "length": 48,
            "ground": {"grow": [[0, 1, 1], [12, 0.97, 1.04], [36, 1.03, 0.96], [48, 1, 1]]},
            "sign": {"visible": [[0, true]], "picture": [[0, "skeletons/creatures/tipColumn.png"]],
                     "at": [[0, 27, -18]], "grow": [[0, 1], [24, 1.14], [48, 1]]}
        },
        "tishi_fanwei": {
            "length": 48,
            "face": {"grow": [[0, 1], [24, 0.95], [48, 1]]},
            "sign": {"visible": [[0, true]], "picture": [[0, "skeletons/creatures/tipSurround.png"]],
                     "at": [[0, 24, -24]], "grow": [[0, 1], [24, 1.14], [48, 1]]}
        },
        "tishi_gantanhao": {
            "length": 60,
            "face": {"turn": [[0, 0], [15, 3], [45, -3], [60, 0]]},
            "sign": {"visible": [[0, true]], "picture": [[0, "skeletons/creatures/crown.png"]],
                     "by": [[0, 0, 26], [30, 0, 31], [60, 0, 26]],
                     "turn": [[0, 0], [15, -5], [45, 5], [60, 0]]}
        },

        // Bombs at rest
        "zhadan_heng": {
            "length": 80,
            "back": {"visible": [[0, true]], "grow": [[0, 1, 1], [40, 1.06, 0.97], [80, 1, 1]]},
            "face": {"grow": [[0, 0.72], [40, 0.74], [80, 0.72]]}
        },
        "zhadan_shu": {
            "length": 80,
            "back": {"visible": [[0, true]], "picture": [[0, "skeletons/creatures/LOOKColumn.png"]],
                     "grow": [[0, 1, 1], [40, 0.97, 1.06], [80, 1, 1]]},
            "face": {"grow": [[0, 0.72], [40, 0.74], [80, 0.72]]}
        },
        "zhadan_fanwei": {
            "length": 160,
            "back": {"visible": [[0, true]], "picture": [[0, "skeletons/creatures/LOOKSurround.png"]],
                     "turn": [[0, 0], [160, 72, "linear"]]},
            "face": {"grow": [[0, 0.72], [40, 0.74], [80, 0.72], [120, 0.74], [160, 0.72]]}
        },
        "caihong": {
            "length": 240,
            "back": {"visible": [[0, true]], "picture": [[0, "skeletons/creatures/rainbow.png"]],
                     "turn": [[0, 0], [240, 360, "linear"]]},
            "face": {"grow": [[0, 0.72], [60, 0.74], [120, 0.72], [180, 0.74], [240, 0.72]]},
            "sign": {"visible": [[0, true]], "picture": [[0, "skeletons/creatures/crown.png"]],
                     "by": [[0, 0, 29], [60, 0, 31], [120, 0, 29], [180, 0, 31], [240, 0, 29]],
                     "grow": [[0, 0.75]]}
        },

        // Bombs that lightning has reached
        "hengcrazy": {
            "length": 16,
            "back": {"visible": [[0, true]], "grow": [[0, 1, 1], [8, 1.16, 0.94], [16, 1, 1]]},
            "face": {"grow": [[0, 0.8]], "turn": [[0, 0], [4, 7], [12, -7], [16, 0]]},
            "eyes": {"picture": [[0, "skeletons/creatures/LOOKEyesWild.png"]]},
            "mouth": {"picture": [[0, "skeletons/creatures/LOOKMouthOpen.png"]]}
        },
        "shucrazy": {
            "length": 16,
            "back": {"visible": [[0, true]], "picture": [[0, "skeletons/creatures/LOOKColumn.png"]],
                     "grow": [[0, 1, 1], [8, 0.94, 1.16], [16, 1, 1]]},
            "face": {"grow": [[0, 0.8]], "turn": [[0, 0], [4, 7], [12, -7], [16, 0]]},
            "eyes": {"picture": [[0, "skeletons/creatures/LOOKEyesWild.png"]]},
            "mouth": {"picture": [[0, "skeletons/creatures/LOOKMouthOpen.png"]]}
        },
        "fanweicrazy": {
            "length": 16,
            "back": {"visible": [[0, true]], "picture": [[0, "skeletons/creatures/LOOKSurround.png"]],
                     "turn": [[0, 0], [16, 36, "linear"]], "grow": [[0, 1], [8, 1.1], [16, 1]]},
            "face": {"grow": [[0, 0.8]], "turn": [[0, 0], [4, 7], [12, -7], [16, 0]]},
            "eyes": {"picture": [[0, "skeletons/creatures/LOOKEyesWild.png"]]},
            "mouth": {"picture": [[0, "skeletons/creatures/LOOKMouthOpen.png"]]}
        },
        "caihongcrazy": {
            "length": 48,
            "back": {"visible": [[0, true]], "picture": [[0, "skeletons/creatures/rainbow.png"]],
                     "turn": [[0, 0], [48, 360, "linear"]],
                     "grow": [[0, 1], [12, 1.1], [24, 1], [36, 1.1], [48, 1]]},
            "face": {"grow": [[0, 0.8]], "turn": [[0, 0], [6, 7], [18, -7], [30, 7], [42, -7], [48, 0]]},
            "eyes": {"picture": [[0, "skeletons/creatures/LOOKEyesWild.png"]]},
            "mouth": {"picture": [[0, "skeletons/creatures/LOOKMouthOpen.png"]]},
            "sign": {"visible": [[0, true]], "picture": [[0, "skeletons/creatures/crown.png"]],
                     "by": [[0, 0, 29], [12, 0, 36], [24, 0, 29], [36, 0, 36], [48, 0, 29]],
                     "grow": [[0, 0.75]]}
        }
    }
}
)json";
