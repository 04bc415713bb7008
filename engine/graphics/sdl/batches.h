// Triangles on their way to the graphics card, which likes few and large batches.
//
// A drawing joins an earlier batch of its texture and blend when nothing that came after that batch lies
// below it. So a board of jewels in six colours, each colour with a texture of its own, goes out in about as
// many batches as there are textures, and still looks as if each piece had been drawn in its turn.
#pragma once

#include <SDL_render.h>

#include <algorithm>
#include <span>
#include <vector>

// A part of the target, in pixels.
struct PixelBox {
    static PixelBox around(std::span<const SDL_Vertex> corners);

    bool overlaps(const PixelBox& other) const {
        return left < other.right && right > other.left && top < other.bottom && bottom > other.top;
    }
    bool holds(const PixelBox& other) const {
        return other.left >= left && other.right <= right && other.top >= top && other.bottom <= bottom;
    }
    PixelBox with(const PixelBox& other) const {
        return {std::min(left, other.left), std::min(top, other.top), std::max(right, other.right),
                std::max(bottom, other.bottom)};
    }

    float left, top, right, bottom;
};

class Batches {
public:
    // Begins a drawing, whose shapes all lie within the box. The texture must live until `send`; nothing
    // stands for plain colour.
    void begin(SDL_Texture* texture, SDL_BlendMode blend, const PixelBox& box);
    // Adds convex shapes to it, in pixels.
    void add(std::span<const SDL_Vertex> corners, size_t cornersOfEach);

    // Answers how many batches there were.
    int send(SDL_Renderer* renderer);

private:
    struct Batch {
        SDL_Texture* texture = nullptr;
        SDL_BlendMode blend = SDL_BLENDMODE_NONE;
        std::vector<SDL_Vertex> corners;
        std::vector<int> order;
        std::vector<PixelBox> covered; // a box for each drawing
        PixelBox bounds;               // of them all
    };

    size_t batchFor(SDL_Texture* texture, SDL_BlendMode blend, const PixelBox& box);

    std::vector<Batch> batches; // those behind `used` are kept for their memory
    size_t used = 0;
    size_t current = 0; // of the drawing that has begun
};
