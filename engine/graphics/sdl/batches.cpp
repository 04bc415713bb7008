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
    const auto fits = [&](size_t i) { return batches[i].isOf(texture, blend); };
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

bool Batches::Batch::mayOverlap(const Batch& other) const {
    if (!bounds.overlaps(other.bounds))
        return false;
    return covered.size() * other.covered.size() > LONGEST_SEARCH ||
           std::ranges::any_of(covered, [&other](const PixelBox& box) {
               return std::ranges::any_of(other.covered,
                                          [&box](const PixelBox& next) { return box.overlaps(next); });
           });
}

// Saves batches: one that no later drawing overlaps is sent together with the next batch of the same texture.
// For example, the words on a panel are sent with those on its icons.
void Batches::joinLater() {
    for (size_t i = used; i-- > 0;) {
        Batch& batch = batches[i];
        for (size_t next = i + 1; next < used; ++next) {
            Batch& later = batches[next];
            if (later.covered.empty())
                continue; // it has moved to a later batch
            if (later.isOf(batch.texture, batch.blend))
                later.takeFirst(batch);
            if (batch.covered.empty() || later.mayOverlap(batch))
                break;
        }
    }
}

// Adds the other batch, whose shapes are still drawn first.
void Batches::Batch::takeFirst(Batch& earlier) {
    for (int& corner : earlier.order)
        corner += static_cast<int>(corners.size());
    corners.insert(corners.end(), earlier.corners.begin(), earlier.corners.end());
    order.insert(order.begin(), earlier.order.begin(), earlier.order.end());
    covered.insert(covered.end(), earlier.covered.begin(), earlier.covered.end());
    bounds = bounds.with(earlier.bounds);
    earlier.clear();
}

int Batches::send(SDL_Renderer* renderer) {
    joinLater();
    int sent = 0;
    for (size_t i = 0; i < used; ++i) {
        Batch& batch = batches[i];
        if (batch.covered.empty())
            continue; // it has moved to a later batch
        if (batch.texture)
            SDL_SetTextureBlendMode(batch.texture, batch.blend);
        else
            SDL_SetRenderDrawBlendMode(renderer, batch.blend);
        SDL_RenderGeometry(renderer, batch.texture, batch.corners.data(),
                           static_cast<int>(batch.corners.size()), batch.order.data(),
                           static_cast<int>(batch.order.size()));
        batch.clear();
        ++sent;
    }
    used = 0;
    return sent;
}
