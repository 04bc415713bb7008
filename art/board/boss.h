#pragma once

#include "art/kit/canvas.h"

// The boss is two cells wide and high. If these parts are drawn one above the other around (0, 0), they show
// him completely. Only the arm is different: its shoulder is at (0, 0), and it is the right one.
enum class BossPart {
    FEET,
    HORNS,
    TRUNK,
    ARM,
    EYES,
    EYES_ANGRY,
    EYES_WILD,
    EYES_SHUT,
    MOUTH,
    MOUTH_GRIM,
    MOUTH_OPEN,
    MOUTH_DIZZY,
};
void paintBossPart(Canvas& canvas, BossPart part);
void paintBoss(Canvas& canvas);
void paintDizzyEye(Canvas& canvas);
// The power that he gathers before he throws something.
void paintPower(Canvas& canvas, Color color);
