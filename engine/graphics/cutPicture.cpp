#include "engine/graphics/cutPicture.h"

Picture cutPicture(const Picture& whole, const Rect& part) {
    Picture piece{.size = {part.width, part.height}};
    const Rect& covered = whole.covered;
    const Rect kept = covered.intersection(part);
    if (kept.isEmpty())
        return piece;
    const double partX = whole.area.width / covered.width, partY = whole.area.height / covered.height;
    piece.texture = whole.texture;
    piece.area = {whole.area.x + (kept.x - covered.x) * partX,
                  whole.area.y + (covered.top() - kept.top()) * partY, kept.width * partX,
                  kept.height * partY};
    piece.covered = {kept.x - part.x, kept.y - part.y, kept.width, kept.height};
    return piece;
}
