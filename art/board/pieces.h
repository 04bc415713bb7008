#pragma once

#include "art/board/creatures.h"

// Everything on the board except for jewels. Each piece fills a cell of 78 points around (0, 0).
void paintIce(Canvas& canvas, int layers);               // 1 to 3 layers; lies under a jewel
void paintSnow(Canvas& canvas, int layers);              // 1 to 5 layers
void paintColorSnow(Canvas& canvas, const Jewel* jewel); // null for snow of any colour
void paintCage(Canvas& canvas);
void paintLotus(Canvas& canvas, double open = 0); // 0 is a bud, 1 a flower
void paintApple(Canvas& canvas);
void paintAppleSack(Canvas& canvas, int apples); // 1 or 2 hits are left
void paintPeapod(Canvas& canvas);
void paintShrub(Canvas& canvas, double grown = 1);
void paintPig(Canvas& canvas);
void paintNumberedKey(Canvas& canvas);
void paintLock(Canvas& canvas);
void paintChest(Canvas& canvas, bool open);
void paintHat(Canvas& canvas, Jewel jewel); // for a jewel that changes its colour; 40 points wide

// A door covers three cells, of which the middle one stays free. There is a post on each side.
void paintDoorPost(Canvas& canvas);
void paintDoorFrame(Canvas& canvas);
void paintDoorSign(Canvas& canvas, const Jewel* jewel); // null for a grey sign without a colour
// States 1 to 3 are open, and 4 to 6 closed. Small lamps count the rounds until the door opens or closes.
void paintRockDoor(Canvas& canvas, int state);
void paintRockSlab(Canvas& canvas, bool left);
