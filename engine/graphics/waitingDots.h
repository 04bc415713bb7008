// Three hopping dots on a plain ground, for the moments in which no picture can be drawn. They need none.
#pragma once

class Canvas;

void drawWaitingDots(Canvas& canvas, double seconds);
