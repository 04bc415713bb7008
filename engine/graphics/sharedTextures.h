// Large textures that contain many sheets, so that a screen with pictures of several sheets needs few
// batches. Private to engine/graphics.
#pragma once

#include "engine/graphics/picture.h"

#include <memory>
#include <vector>

class Screen;

class SharedTextures {
public:
    explicit SharedTextures(const Screen& screen) : screen(screen) {}

    // Where the pixels were put. Large ones get their own texture. The place is free again when nobody keeps
    // `texture` any more.
    struct Place {
        std::shared_ptr<Texture> texture;
        int x = 0, y = 0; // place of the first pixel, from the upper left corner
    };
    Place add(Pixels pixels);
    // Gives a place its pixels, also once more when the system has taken the graphics away.
    static void fill(const Place& place, Pixels pixels);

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
        bool findRoom(Room& room) const; // the highest free place
    };

    Place findPlace(int width, int height);
    std::shared_ptr<Page> pageFor(Room& room);

    const Screen& screen;
    std::vector<std::weak_ptr<Page>> pages; // kept alive by the pictures on them
};
