#pragma once

#include "art/board/creatures.h"

// Everything on the board that is no jewel. Each piece fills a cell of 78 points around (0, 0).
void paintIce(Canvas& canvas, int layers);  // 1 to 3; lies under a jewel
void paintSnow(Canvas& canvas, int layers); // 1 to 5
void paintColorSnow(Canvas& canvas, Jewel jewel);
void paintCage(Canvas& canvas);
void paintLotus(Canvas& canvas, double open = 0); // 0 is a bud, 1 a flower
void paintApple(Canvas& canvas);
void paintAppleSack(Canvas& canvas, int apples); // 1 or 2 hits to go
void paintPeapod(Canvas& canvas);
void paintShrub(Canvas& canvas, double grown = 1);
void paintPig(Canvas& canvas);
void paintNumberedKey(Canvas& canvas);
void paintLock(Canvas& canvas);
void paintChest(Canvas& canvas, bool open);
void paintHat(Canvas& canvas, Jewel jewel); // of a jewel that changes its colour; 40 points

// A door lies over three cells; its middle stays free.
void paintDoorFrame(Canvas& canvas);
void paintDoorSign(Canvas& canvas, const Jewel* jewel); // nothing: grey, no colour yet
// 1 to 3: open, 4 to 6: closed. Small lamps count the rounds until it turns.
void paintRockDoor(Canvas& canvas, int state);
void paintRockSlab(Canvas& canvas, bool left);
