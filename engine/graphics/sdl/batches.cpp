#include "engine/graphics/sdl/batches.h"

#include <algorithm>
#include <utility>

namespace {

// How many drawings are checked to find an earlier batch. Beyond that, a new batch takes less time than the
// search.
constexpr size_t LONGEST_SEARCH = 400;

} // namespace

PixelBox PixelBox::around(std::span<const SDL_Vertex> corners) {
    const SDL_FPoint first = corners.front().position;
    PixelBox box{first.x, first.y, first.x, first.y};
    for (const SDL_Vertex& corner : corners.subspan(1))
        box = box.with({corner.position.x, corner.position.y, corner.position.x, corner.position.y});
    return box;
}

void Batches::begin(SDL_Texture* texture, SDL_BlendMode blend, const PixelBox& box) {
    current = batchFor(texture, blend, box);
    if (current == used) {
        if (used++ == batches.size())
            batches.emplace_back();
        batches[current].texture = texture;
        batches[current].blend = blend;
    }
    Batch& batch = batches[current];
    batch.bounds = batch.covered.empty() ? box : batch.bounds.with(box);
    batch.covered.push_back(box);
}

void Batches::add(std::span<const SDL_Vertex> corners, size_t cornersOfEach) {
    Batch& batch = batches[current];
    int first = static_cast<int>(batch.corners.size());
    batch.corners.insert(batch.corners.end(), corners.begin(), corners.end());
    const int end = static_cast<int>(batch.corners.size()), count = static_cast<int>(cornersOfEach);
    for (; first < end; first += count)
        for (int i = 2; i < count; ++i)
            batch.order.insert(batch.order.end(), {first, first + i - 1, first + i});
}

// The earliest batch that this drawing can join, so that layers of overlapping pieces stay together; `used`
// when there is none.
size_t Batches::batchFor(SDL_Texture* texture, SDL_BlendMode blend, const PixelBox& box) {
    const auto fits = [&](size_t i) { return batches[i].texture == texture && batches[i].blend == blend; };
    size_t first = 0;
    while (first < used && !fits(first))
        ++first;
    size_t found = used, searched = 0;
    for (size_t i = used; i-- > first;) {
        const Batch& batch = batches[i];
        if (fits(i))
            found = i;
        if (i == first || !box.overlaps(batch.bounds))
            continue;
        searched += batch.covered.size();
        if (searched > LONGEST_SEARCH ||
            std::ranges::any_of(batch.covered, [&](const PixelBox& other) { return box.overlaps(other); }))
            break;
    }
    return found;
}

int Batches::send(SDL_Renderer* renderer) {
    for (size_t i = 0; i < used; ++i) {
        Batch& batch = batches[i];
        if (batch.texture)
            SDL_SetTextureBlendMode(batch.texture, batch.blend);
        else
            SDL_SetRenderDrawBlendMode(renderer, batch.blend);
        SDL_RenderGeometry(renderer, batch.texture, batch.corners.data(),
                           static_cast<int>(batch.corners.size()), batch.order.data(),
                           static_cast<int>(batch.order.size()));
        batch.corners.clear();
        batch.order.clear();
        batch.covered.clear();
    }
    return static_cast<int>(std::exchange(used, 0));
}
