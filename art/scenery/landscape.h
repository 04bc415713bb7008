#pragma once

#include "art/kit/canvas.h"

// The landscape of the game: sky, clouds, hills and meadows in layers. The farther away a layer is, the paler
// it looks.
struct Landscape {
    Color skyTop;
    Color skyBottom;
    Color far;    // hills at the horizon
    Color meadow; // hills in front
    double horizon = 80;
    bool stars = false; // it is night, and the windows are lit
    // Nothing stands on the hills. Behind a board, it would look like a piece in one of the board's holes.
    bool isBare = false;
};

void paintSky(Canvas& canvas, const Landscape& landscape);
void paintHills(Canvas& canvas, const Landscape& landscape);
void paintCloud(Canvas& canvas, double width, double opacity = 1);
void paintTree(Canvas& canvas, double height, Color crown);
void paintHouse(Canvas& canvas, double height, Color roof, bool isLit = false);
void paintFlower(Canvas& canvas, double size, Color petals);
// A row of crests from edge to edge, each of them twice as long as `length`.
void paintWaves(Canvas& canvas, double y, double length, double height, double shift = 0);
