#pragma once

#include "art/kit/canvas.h"

// Small pictures for windows, rewards and the board. Each is painted around (0, 0) in a square of 64 points.
// Use `Canvas::placed` for another size.
void paintGoldLeaf(Canvas& canvas);
void paintGreenLeaf(Canvas& canvas);
void paintEnergy(Canvas& canvas);
void paintStar(Canvas& canvas, bool won);
void paintHand(Canvas& canvas);
void paintHammer(Canvas& canvas);
void paintKeyIcon(Canvas& canvas, Color color);
void paintBottle(Canvas& canvas, Color color);
void paintGift(Canvas& canvas, Color color);
void paintBag(Canvas& canvas);
void paintPhone(Canvas& canvas);
void paintHouseIcon(Canvas& canvas);

// Signs for round buttons: white with a soft dark edge.
enum class Sign {
    CLOSE,
    BACK,
    PAUSE,
    PLAY,
    PLUS,
    SOUND,
    MUSIC,
    HOME,
    GEAR,
    AGAIN,
    BAN,
    TICK,
    EXCHANGE,
    INFO
};
void paintSign(Canvas& canvas, Sign sign);
