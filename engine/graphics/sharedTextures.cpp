#include "engine/graphics/sharedTextures.h"

#include "engine/graphics/imageFile.h"
#include "engine/graphics/screen.h"

#include <algorithm>

namespace {

constexpr int PAGE_SIZE = 2048; // pixels
constexpr int LARGEST = PAGE_SIZE * 5 / 8;

// Doubles the pixels at the edges. When the picture is stretched, its edges blend with these, and not with
// the picture beside it.
Pixels withBorder(const Pixels& pixels) {
    Pixels result{pixels.width + 2, pixels.height + 2, {}, pixels.isPremultiplied};
    result.bytes.reserve(size_t{4} * result.width * result.height);
    for (int y = -1; y <= pixels.height; ++y) {
        const auto row =
            pixels.bytes.begin() + std::ptrdiff_t{4} * pixels.width * std::clamp(y, 0, pixels.height - 1);
        const auto end = row + std::ptrdiff_t{4} * pixels.width;
        result.bytes.insert(result.bytes.end(), row, row + 4);
        result.bytes.insert(result.bytes.end(), row, end);
        result.bytes.insert(result.bytes.end(), end - 4, end);
    }
    return result;
}

} // namespace

SharedTextures::Place SharedTextures::add(Pixels pixels) {
    const Place place = findPlace(pixels.width, pixels.height);
    fill(place, std::move(pixels));
    return place;
}

SharedTextures::Place SharedTextures::findPlace(int width, int height) {
    if (!screen.isDrawn() || std::max(width, height) > LARGEST)
        return {screen.makePage(width, height)};
    Room room{0, 0, width + 2, height + 2}; // with the border
    std::shared_ptr<Page> page = pageFor(room);
    page->taken.push_back(room);
    // Lets go of the page itself, since this function lives on as long as anybody has a weak pointer.
    auto giveBack = [page, room](const Texture*) mutable {
        std::erase(page->taken, room);
        page = nullptr;
    };
    return {{page->texture.get(), std::move(giveBack)}, room.x + 1, room.y + 1};
}

void SharedTextures::fill(const Place& place, Pixels pixels) {
    premultiply(pixels);
    const bool isShared = place.x > 0; // behind its border
    if (isShared)
        place.texture->paste(place.x - 1, place.y - 1, withBorder(pixels));
    else
        place.texture->paste(0, 0, pixels);
}

std::shared_ptr<SharedTextures::Page> SharedTextures::pageFor(Room& room) {
    std::erase_if(pages, [](const auto& page) { return page.expired(); });
    for (const auto& known : pages)
        if (auto page = known.lock(); page->findRoom(room))
            return page;
    auto page = std::make_shared<Page>(Page{screen.makePage(PAGE_SIZE, PAGE_SIZE), {}});
    pages.push_back(page);
    return page;
}

bool SharedTextures::Page::hasFree(const Room& room) const {
    return room.right() <= PAGE_SIZE && room.bottom() <= PAGE_SIZE &&
           std::ranges::none_of(taken, [&](const Room& other) {
               return room.x < other.right() && room.right() > other.x && room.y < other.bottom() &&
                      room.bottom() > other.y;
           });
}

// If a free place is moved up and to the left as far as possible, it touches other places. So only their
// edges must be tried.
bool SharedTextures::Page::findRoom(Room& room) const {
    std::vector<int> lefts{0}, tops{0};
    for (const Room& other : taken) {
        lefts.push_back(other.right());
        tops.push_back(other.bottom());
    }
    std::ranges::sort(lefts);
    std::ranges::sort(tops);
    for (const int top : tops)
        for (const int left : lefts)
            if (hasFree({left, top, room.width, room.height})) {
                room.x = left;
                room.y = top;
                return true;
            }
    return false;
}
