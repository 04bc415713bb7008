// Triangles on their way to the graphics card, which likes few and large batches.
//
// A shape joins an earlier batch of its texture and blend when nothing that came after that batch lies below
// it. So a board of jewels in six colours, each colour with a texture of its own, goes out in about as many
// batches as there are textures, and still looks as if each piece had been drawn in its turn.
#pragma once

#include <SDL_render.h>

#include <algorithm>
#include <vector>

class Batches {
public:
    // Chooses for the shapes to come. A texture must live until `send`; nothing stands for plain colour.
    void select(SDL_Texture* texture, SDL_BlendMode blend) {
        selectedTexture = texture;
        selectedBlend = blend;
    }
    // Adds a convex shape, in pixels.
    void add(const SDL_Vertex* corners, int count);

    // Answers how many batches there were.
    int send(SDL_Renderer* renderer);

private:
    struct Box {
        float left, top, right, bottom;

        bool overlaps(const Box& other) const {
            return left < other.right && right > other.left && top < other.bottom && bottom > other.top;
        }
        Box with(const Box& other) const {
            return {std::min(left, other.left), std::min(top, other.top), std::max(right, other.right),
                    std::max(bottom, other.bottom)};
        }
    };
    struct Batch {
        SDL_Texture* texture = nullptr;
        SDL_BlendMode blend = SDL_BLENDMODE_NONE;
        std::vector<SDL_Vertex> corners;
        std::vector<int> order;
        std::vector<Box> covered; // a box for each shape
        Box bounds;               // of them all
    };

    bool isSelected(const Batch& batch) const {
        return batch.texture == selectedTexture && batch.blend == selectedBlend;
    }
    Batch& batchFor(const Box& box);
    Batch& begin();

    SDL_Texture* selectedTexture = nullptr;
    SDL_BlendMode selectedBlend = SDL_BLENDMODE_NONE;
    std::vector<Batch> batches; // those behind `used` are kept for their memory
    size_t used = 0;
};
