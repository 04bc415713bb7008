#pragma once

#include "art/kit/canvas.h"

// The boss is a puppet of two cells' width and height: laid over each other around (0, 0), these parts give
// him. Only the arm hangs on (0, 0) by its shoulder; it is the right one.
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
// What he gathers before he casts.
void paintPower(Canvas& canvas, Color color);
