#include "engine/graphics/sdl/sdlCanvas.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

namespace {

constexpr SDL_Color OPAQUE_WHITE{255, 255, 255, 255};
constexpr Rect WHOLE_TEXTURE{0, 0, 1, 1};
constexpr int MOST_CORNERS = 10; // four, and one more for each line that cuts the shape

// The colours in textures are already multiplied by their opacity, so this must not happen again.
SDL_BlendFactor sdlFactor(BlendFactor factor) {
    switch (factor) {
    case BlendFactor::ZERO:
        return SDL_BLENDFACTOR_ZERO;
    case BlendFactor::ONE:
        return SDL_BLENDFACTOR_ONE;
    case BlendFactor::SOURCE_COLOR:
        return SDL_BLENDFACTOR_SRC_COLOR;
    case BlendFactor::ONE_MINUS_SOURCE_COLOR:
        return SDL_BLENDFACTOR_ONE_MINUS_SRC_COLOR;
    case BlendFactor::SOURCE_ALPHA:
        return SDL_BLENDFACTOR_SRC_ALPHA;
    case BlendFactor::ONE_MINUS_SOURCE_ALPHA:
        return SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA;
    case BlendFactor::DESTINATION_COLOR:
        return SDL_BLENDFACTOR_DST_COLOR;
    case BlendFactor::ONE_MINUS_DESTINATION_COLOR:
        return SDL_BLENDFACTOR_ONE_MINUS_DST_COLOR;
    case BlendFactor::DESTINATION_ALPHA:
        return SDL_BLENDFACTOR_DST_ALPHA;
    case BlendFactor::ONE_MINUS_DESTINATION_ALPHA:
        return SDL_BLENDFACTOR_ONE_MINUS_DST_ALPHA;
    }
    return SDL_BLENDFACTOR_ONE;
}

// The opacity of the target is computed as for a picture that is drawn normally.
SDL_BlendMode composed(SDL_BlendFactor source, SDL_BlendFactor destination) {
    return SDL_ComposeCustomBlendMode(source, destination, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                      SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

const SDL_BlendMode OVER = composed(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA);

// When colours are only added, the picture is drawn like one without opacity. Both kinds can then share a
// batch.
bool isAdding(Blend blend) {
    return blend.destination == BlendFactor::ONE &&
           (blend.source == BlendFactor::SOURCE_ALPHA || blend.source == BlendFactor::ONE);
}

SDL_BlendMode sdlBlend(Blend blend) {
    if (blend == BLEND_NORMAL || isAdding(blend))
        return OVER;
    return composed(blend.source == BlendFactor::SOURCE_ALPHA ? SDL_BLENDFACTOR_ONE : sdlFactor(blend.source),
                    sdlFactor(blend.destination));
}

SDL_Color sdlColor(Color color, double opacity, Blend blend) {
    const double part = std::clamp(opacity, 0.0, 1.0);
    const auto channel = [part](uint8_t value) { return static_cast<uint8_t>(value * part + 0.5); };
    return {channel(color.red), channel(color.green), channel(color.blue),
            isAdding(blend) ? uint8_t{0} : channel(255)};
}

SDL_Texture* sdlTexture(const Texture* texture) {
    return texture ? static_cast<const SdlTexture*>(texture)->texture : nullptr;
}

SDL_Vertex between(const SDL_Vertex& a, const SDL_Vertex& b, float part) {
    const auto mix = [part](auto from, auto to) {
        return static_cast<decltype(from)>(static_cast<float>(from) +
                                           (static_cast<float>(to) - static_cast<float>(from)) * part);
    };
    return {{mix(a.position.x, b.position.x), mix(a.position.y, b.position.y)},
            {mix(a.color.r, b.color.r), mix(a.color.g, b.color.g), mix(a.color.b, b.color.b),
             mix(a.color.a, b.color.a)},
            {mix(a.tex_coord.x, b.tex_coord.x), mix(a.tex_coord.y, b.tex_coord.y)}};
}

// Cuts a convex shape along a line. Keeps the part where `sign` times the coordinate is at least `limit`.
int cut(const SDL_Vertex* from, int count, SDL_Vertex* to, float SDL_FPoint::*axis, float sign, float limit) {
    int kept = 0;
    for (int i = 0; i < count; ++i) {
        const SDL_Vertex& here = from[i];
        const SDL_Vertex& next = from[i + 1 < count ? i + 1 : 0];
        const float inside = here.position.*axis * sign - limit;
        const float nextInside = next.position.*axis * sign - limit;
        if (inside >= 0)
            to[kept++] = here;
        if ((inside >= 0) != (nextInside >= 0)) {
            to[kept] = between(here, next, inside / (inside - nextInside));
            to[kept++].position.*axis = limit * sign;
        }
    }
    return kept;
}

} // namespace

void SdlCanvas::begin(Size designSize, const SdlTexture* target, uint8_t groundOpacity) {
    sent = 0;
    SDL_SetRenderTarget(device->renderer, target ? target->texture : nullptr);
    SDL_SetRenderDrawColor(device->renderer, 0, 0, 0, groundOpacity);
    SDL_RenderClear(device->renderer);
    targetSize = target ? Size{static_cast<double>(target->width), static_cast<double>(target->height)}
                        : device->sizeInPixels();
    worldToPixels = {targetSize.width / designSize.width,    0, 0,
                     -targetSize.height / designSize.height, 0, targetSize.height};
    setState({});
}

void SdlCanvas::end() {
    send();
    SDL_SetRenderTarget(device->renderer, nullptr);
    std::erase_if(layers, [this](const auto& layer) {
        return !layer || layer->width != static_cast<int>(targetSize.width) ||
               layer->height != static_cast<int>(targetSize.height);
    });
}

std::vector<uint8_t> SdlCanvas::endAndRead() {
    send();
    const int rowLength = static_cast<int>(targetSize.width) * 4;
    std::vector<uint8_t> bytes(static_cast<size_t>(rowLength) * static_cast<size_t>(targetSize.height));
    SDL_RenderReadPixels(device->renderer, nullptr, SDL_PIXELFORMAT_RGBA32, bytes.data(), rowLength);
    end();
    return bytes;
}

void SdlCanvas::setState(const DrawState& state) {
    nodeToPixels = worldToPixels * state.world;
    tint = state.tint;
    opacity = state.opacity;
    const FadingEdges& edges = state.fading;
    if ((fade.isOn = state.clip && (edges.aboveBottom > 0 || edges.belowTop > 0))) {
        const auto height = [this](double y) { return static_cast<float>(worldToPixels.apply({0, y}).y); };
        fade = {height(edges.top), height(edges.top - edges.belowTop),
                height(edges.bottom + edges.aboveBottom), height(edges.bottom), true};
    }
    if (clip == state.clip)
        return;
    clip = state.clip;
    clipBoxes.clear();
    if (!clip)
        return;
    for (const Rect& rect : *clip) {
        const Rect box = worldToPixels.bounds(rect);
        clipBoxes.push_back({static_cast<float>(box.x), static_cast<float>(box.y),
                             static_cast<float>(box.right()), static_cast<float>(box.top())});
    }
}

void SdlCanvas::picture(const Picture& picture, const Rect& target, Blend blend) {
    if (!picture.texture || picture.size.width <= 0 || picture.size.height <= 0)
        return;
    const double stretchX = target.width / picture.size.width, stretchY = target.height / picture.size.height;
    const Rect covered{target.x + picture.covered.x * stretchX, target.y + picture.covered.y * stretchY,
                       picture.covered.width * stretchX, picture.covered.height * stretchY};
    draw(sdlTexture(picture.texture.get()), blend,
         quad(covered, picture.area, sdlColor(tint, opacity, blend)), 4);
}

void SdlCanvas::rectangle(const Rect& target, Color color, double rectangleOpacity, Blend blend) {
    draw(nullptr, blend,
         quad(target, WHOLE_TEXTURE, sdlColor(tint * color, opacity * rectangleOpacity, blend)), 4);
}

void SdlCanvas::triangles(const Texture* texture, const std::vector<Vertex>& corners, Blend blend) {
    mesh.clear();
    for (const Vertex& corner : corners)
        mesh.push_back({toPixels(corner.position),
                        sdlColor(tint * corner.color, opacity * corner.opacity, blend),
                        {static_cast<float>(corner.texture.x), static_cast<float>(corner.texture.y)}});
    if (!mesh.empty())
        draw(sdlTexture(texture), blend, mesh, 3);
}

void SdlCanvas::beginMasked() {
    send();
    outerTargets.push_back(SDL_GetRenderTarget(device->renderer));
    layers.resize(std::max(layers.size(), outerTargets.size()));
    auto& layer = layers[outerTargets.size() - 1];
    if (!layer)
        layer = std::make_unique<SdlTexture>(device, static_cast<int>(targetSize.width),
                                             static_cast<int>(targetSize.height));
    SDL_SetRenderTarget(device->renderer, layers[outerTargets.size() - 1]->texture);
    SDL_SetRenderDrawColor(device->renderer, 0, 0, 0, 0);
    SDL_RenderClear(device->renderer);
}

void SdlCanvas::endMasked(const Picture& mask, const Rect& target, bool isInverted) {
    // First the mask removes what it doesn't cover from the layer. Then the layer is drawn onto the stage:
    // all of it if the mask is inverted, otherwise only the part below the mask.
    const SDL_BlendFactor left = isInverted ? SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA : SDL_BLENDFACTOR_SRC_ALPHA;
    const double stretchX = target.width / std::max(mask.size.width, 1e-9),
                 stretchY = target.height / std::max(mask.size.height, 1e-9);
    const Rect covered{target.x + mask.covered.x * stretchX, target.y + mask.covered.y * stretchY,
                       mask.covered.width * stretchX, mask.covered.height * stretchY};
    const auto stencil = quad(covered, mask.area, OPAQUE_WHITE);
    pending.begin(sdlTexture(mask.texture.get()),
                  SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ZERO, left, SDL_BLENDOPERATION_ADD,
                                             SDL_BLENDFACTOR_ZERO, left, SDL_BLENDOPERATION_ADD),
                  PixelBox::around(stencil));
    pending.add(stencil, stencil.size());
    send();

    SDL_Texture* const layer = leaveLayer();
    const auto width = static_cast<float>(targetSize.width), height = static_cast<float>(targetSize.height);
    auto shown = stencil;
    if (isInverted) {
        shown[0].position = {0, height};
        shown[1].position = {width, height};
        shown[2].position = {width, 0};
        shown[3].position = {0, 0};
    }
    for (SDL_Vertex& corner : shown)
        corner.tex_coord = {corner.position.x / width, corner.position.y / height};
    pending.begin(layer, OVER, PixelBox::around(shown));
    pending.add(shown, shown.size());
    send();
}

std::shared_ptr<Texture> SdlCanvas::endKept() {
    send();
    std::shared_ptr<Texture> kept = std::move(layers[outerTargets.size() - 1]);
    SDL_SetRenderTarget(device->renderer, outerTargets.back());
    outerTargets.pop_back();
    return kept;
}

SDL_Texture* SdlCanvas::leaveLayer() {
    SDL_Texture* const layer = layers[outerTargets.size() - 1]->texture;
    SDL_SetRenderTarget(device->renderer, outerTargets.back());
    outerTargets.pop_back();
    return layer;
}

void SdlCanvas::send() {
    sent += pending.send(device->renderer);
}

void SdlCanvas::draw(SDL_Texture* texture, Blend blend, std::span<const SDL_Vertex> corners,
                     size_t cornersOfEach) {
    const PixelBox bounds = PixelBox::around(corners);
    const PixelBox target{0, 0, static_cast<float>(targetSize.width), static_cast<float>(targetSize.height)};
    const auto holds = [&](const PixelBox& box) { return box.holds(bounds); };
    const auto shows = [&](const PixelBox& box) { return box.overlaps(bounds); };
    const bool isFaded = fade.isOn && (bounds.top < fade.solidTop || bounds.bottom > fade.solidBottom);
    const bool isWhole = !isFaded && (!clip || std::ranges::any_of(clipBoxes, holds));
    if (!shows(target) || (!isWhole && std::ranges::none_of(clipBoxes, shows)))
        return;
    pending.begin(texture, sdlBlend(blend), bounds);
    if (isWhole)
        return pending.add(corners, cornersOfEach);
    for (; !corners.empty(); corners = corners.subspan(cornersOfEach))
        for (const PixelBox& box : clipBoxes)
            addCut(corners.first(cornersOfEach), box);
}

void SdlCanvas::addCut(std::span<const SDL_Vertex> shape, const PixelBox& box) {
    SDL_Vertex a[MOST_CORNERS], b[MOST_CORNERS];
    int count = cut(shape.data(), static_cast<int>(shape.size()), a, &SDL_FPoint::x, 1, box.left);
    count = cut(a, count, b, &SDL_FPoint::x, -1, -box.right);
    count = cut(b, count, a, &SDL_FPoint::y, 1, box.top);
    count = cut(a, count, b, &SDL_FPoint::y, -1, -box.bottom);
    if (count > 2 && fade.isOn)
        addFaded({b, static_cast<size_t>(count)});
    else if (count > 2)
        pending.add({b, static_cast<size_t>(count)}, static_cast<size_t>(count));
}

// Cuts the shape where a fading part begins, since colours change evenly within a triangle.
void SdlCanvas::addFaded(std::span<const SDL_Vertex> shape) {
    const auto opacityAt = [this](float y) {
        const float above = fade.solidTop > fade.top ? (y - fade.top) / (fade.solidTop - fade.top) : 1;
        const float below =
            fade.bottom > fade.solidBottom ? (fade.bottom - y) / (fade.bottom - fade.solidBottom) : 1;
        return std::clamp(std::min(above, below), 0.0F, 1.0F);
    };
    const std::pair<float, float> bands[] = {
        {fade.top, fade.solidTop}, {fade.solidTop, fade.solidBottom}, {fade.solidBottom, fade.bottom}};
    for (const auto& [from, to] : bands) {
        SDL_Vertex a[MOST_CORNERS], b[MOST_CORNERS];
        int count = cut(shape.data(), static_cast<int>(shape.size()), a, &SDL_FPoint::y, 1, from);
        count = cut(a, count, b, &SDL_FPoint::y, -1, -to);
        for (SDL_Vertex& corner : std::span(b, static_cast<size_t>(count))) {
            const float opacity = opacityAt(corner.position.y);
            for (uint8_t* const channel :
                 {&corner.color.r, &corner.color.g, &corner.color.b, &corner.color.a})
                *channel = static_cast<uint8_t>(static_cast<float>(*channel) * opacity + 0.5F);
        }
        if (count > 2)
            pending.add({b, static_cast<size_t>(count)}, static_cast<size_t>(count));
    }
}

SDL_FPoint SdlCanvas::toPixels(Vec2 point) const {
    const Vec2 pixel = nodeToPixels.apply(point);
    return {static_cast<float>(pixel.x), static_cast<float>(pixel.y)};
}

std::array<SDL_Vertex, 4> SdlCanvas::quad(const Rect& target, const Rect& area, SDL_Color color) const {
    const auto left = static_cast<float>(area.x), right = static_cast<float>(area.right()),
               top = static_cast<float>(area.y), bottom = static_cast<float>(area.top());
    return {SDL_Vertex{toPixels({target.x, target.y}), color, {left, bottom}},
            SDL_Vertex{toPixels({target.right(), target.y}), color, {right, bottom}},
            SDL_Vertex{toPixels({target.right(), target.top()}), color, {right, top}},
            SDL_Vertex{toPixels({target.x, target.top()}), color, {left, top}}};
}
