#include "engine/graphics/recovery.h"

#include "engine/graphics/canvas.h"
#include "engine/graphics/loader.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/screen.h"
#include "engine/stage/scene.h"
#include "engine/text/fonts.h"

#include <algorithm>
#include <string>

namespace {

// Finds out which parts of which textures can be seen, without drawing anything.
class SeenPictures final : public Canvas {
public:
    explicit SeenPictures(const Stage& stage) { stage.draw(*this); }

    bool hasAnyOf(const Pictures::LostSheet& sheet) const {
        return std::ranges::any_of(places, [&](const Place& place) {
            return place.texture == sheet.texture && sheet.area.contains(place.middle);
        });
    }

private:
    struct Place {
        const Texture* texture;
        Vec2 middle; // of the part that is shown
    };

    void setState(const DrawState& newState) override { world = newState.world; }
    // Without a size, texts draw no characters. Those come from no sheet.
    Transform pixelTransform() const override { return {0, 0, 0, 0, 0, 0}; }
    Vec2 pixelsPerPoint() const override { return {}; }

    void picture(const Picture& picture, const Rect& target, Blend) override {
        const Rect& area = picture.area;
        if (!world.bounds(target).intersection(STAGE).isEmpty())
            places.push_back({picture.texture.get(), {area.x + area.width / 2, area.y + area.height / 2}});
    }
    void rectangle(const Rect&, Color, double, Blend) override {}
    void triangles(const Texture* texture, const std::vector<Vertex>& corners, Blend) override {
        if (texture && corners.size() >= 3)
            places.push_back(
                {texture, (corners[0].texture + corners[1].texture + corners[2].texture) * (1.0 / 3)});
    }
    void beginMasked() override {}
    void endMasked(const Picture& mask, const Rect& target, bool) override {
        picture(mask, target, BLEND_NORMAL);
    }
    std::shared_ptr<Texture> endKept() override { return nullptr; }

    static constexpr Rect STAGE{0, 0, Screen::DESIGN.width, Screen::DESIGN.height};
    Transform world;
    std::vector<Place> places;
};

} // namespace

void Recovery::begin() {
    const SeenPictures seen(stage);
    Loader::Order first, rest;
    for (const Pictures::LostSheet& sheet : pictures.lose())
        (seen.hasAnyOf(sheet) ? first : rest).sheets.push_back(sheet.name);
    fonts.forget();
    screen.renew();
    screen.isWaiting = true;
    pause = touches.block();
    rest.finished = [this] { loading = nullptr; }; // it would keep these pictures in memory
    first.finished = [this, rest = std::move(rest)] {
        screen.isWaiting = false;
        pause = nullptr;
        loading = loader.load(rest);
    };
    loading = loader.load(std::move(first));
}
