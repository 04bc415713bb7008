// Collects triangles for the graphics card, which is fastest with few large batches.
//
// A drawing joins an earlier batch with its texture and blend if it covers nothing that was drawn after that
// batch. So a board with jewels in six colours, each with its own texture, needs only about as many batches
// as there are textures. It still looks as if the pieces had been drawn in order.
#pragma once

#include <SDL_render.h>

#include <algorithm>
#include <span>
#include <vector>

// A rectangle of the target, in pixels.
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
    // Begins a drawing. All its shapes must lie within the box, and the texture must exist until `send` is
    // called. Null is for plain colours.
    void begin(SDL_Texture* texture, SDL_BlendMode blend, const PixelBox& box);
    // Adds convex shapes to the drawing, in pixels.
    void add(std::span<const SDL_Vertex> corners, size_t cornersOfEach);

    // Returns the number of batches.
    int send(SDL_Renderer* renderer);

private:
    struct Batch {
        SDL_Texture* texture = nullptr;
        SDL_BlendMode blend = SDL_BLENDMODE_NONE;
        std::vector<SDL_Vertex> corners;
        std::vector<int> order;
        std::vector<PixelBox> covered; // a box for each drawing
        PixelBox bounds;               // contains all of them

        bool isOf(const SDL_Texture* usedTexture, SDL_BlendMode usedBlend) const {
            return texture == usedTexture && blend == usedBlend;
        }
        bool mayOverlap(const Batch& other) const;
        void takeFirst(Batch& earlier);
        void clear() {
            corners.clear();
            order.clear();
            covered.clear();
        }
    };

    void joinLater();
    size_t batchFor(SDL_Texture* texture, SDL_BlendMode blend, const PixelBox& box);

    std::vector<Batch> batches; // those behind `used` are empty, and are kept for reuse
    size_t used = 0;
    size_t current = 0; // batch of the drawing that has begun
};
