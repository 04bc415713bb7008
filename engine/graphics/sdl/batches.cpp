#include "engine/graphics/sdl/batches.h"

#include <algorithm>
#include <utility>

namespace {

// Shapes that are looked at to find an earlier batch. Beyond that another batch costs less than the search.
constexpr size_t LONGEST_SEARCH = 400;

} // namespace

void Batches::add(const SDL_Vertex* corners, int count) {
    Box box{corners[0].position.x, corners[0].position.y, corners[0].position.x, corners[0].position.y};
    for (int i = 1; i < count; ++i) {
        const SDL_FPoint corner = corners[i].position;
        box = {std::min(box.left, corner.x), std::min(box.top, corner.y), std::max(box.right, corner.x),
               std::max(box.bottom, corner.y)};
    }
    Batch& batch = batchFor(box);
    batch.bounds = batch.covered.empty() ? box : batch.bounds.with(box);
    batch.covered.push_back(box);
    const int first = static_cast<int>(batch.corners.size());
    batch.corners.insert(batch.corners.end(), corners, corners + count);
    for (int i = 2; i < count; ++i)
        batch.order.insert(batch.order.end(), {first, first + i - 1, first + i});
}

// The earliest one that will do, so that layers of overlapping pieces don't drive each other apart.
Batches::Batch& Batches::batchFor(const Box& box) {
    size_t first = 0;
    while (first < used && !isSelected(batches[first]))
        ++first;
    Batch* found = nullptr;
    size_t searched = 0;
    for (size_t i = used; i-- > first;) {
        Batch& batch = batches[i];
        if (isSelected(batch))
            found = &batch;
        if (i == first || !box.overlaps(batch.bounds))
            continue;
        searched += batch.covered.size();
        if (searched > LONGEST_SEARCH ||
            std::ranges::any_of(batch.covered, [&](const Box& other) { return box.overlaps(other); }))
            break;
    }
    return found ? *found : begin();
}

Batches::Batch& Batches::begin() {
    if (used == batches.size())
        batches.emplace_back();
    Batch& batch = batches[used++];
    batch.texture = selectedTexture;
    batch.blend = selectedBlend;
    return batch;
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
