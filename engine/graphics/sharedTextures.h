// Large textures that many sheets lie on, so that a screen made of several goes out in few batches. Private
// to engine/graphics.
#pragma once

#include "engine/graphics/picture.h"

#include <memory>
#include <vector>

class Screen;

class SharedTextures {
public:
    explicit SharedTextures(const Screen& screen) : screen(screen) {}

    // Where the pixels went: to a texture of their own when they are large, or shown much smaller. The room
    // is free again when nobody holds `texture` any more.
    struct Place {
        std::shared_ptr<const Texture> texture;
        int x = 0, y = 0; // of the first pixel, from the top left
    };
    Place add(Pixels pixels, double pixelsPerPoint);

private:
    struct Room {
        int x, y, width, height;

        int right() const { return x + width; }
        int bottom() const { return y + height; }
        bool operator==(const Room&) const = default;
    };
    struct Page {
        std::shared_ptr<Texture> texture;
        std::vector<Room> taken;

        bool hasFree(const Room& room) const;
        bool findRoom(Room& room) const; // as high up as there is any
    };

    std::shared_ptr<Page> pageFor(Room& room);

    const Screen& screen;
    std::vector<std::weak_ptr<Page>> pages; // held by what lies on them
};
