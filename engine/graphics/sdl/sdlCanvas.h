// A canvas that draws with SDL. Everything is converted to triangles in pixels of the target.
#pragma once

#include "engine/graphics/canvas.h"
#include "engine/graphics/sdl/batches.h"
#include "engine/graphics/sdl/device.h"

#include <array>

class SdlCanvas final : public Canvas {
public:
    explicit SdlCanvas(std::shared_ptr<Device> device) : device(std::move(device)) {}

    // Begins to draw on the screen or on a texture. It is first filled with black, or made transparent when
    // `groundOpacity` is 0. `designSize` points are stretched over the whole target.
    void begin(Size designSize, const SdlTexture* target = nullptr, uint8_t groundOpacity = 255);
    void end();
    // Ends drawing, and returns the result in the form of `Pixels::bytes`.
    std::vector<uint8_t> endAndRead();
    // How many batches were sent since `begin`.
    int batches() const { return sent; }

    void setState(const DrawState& state) override;
    Transform pixelTransform() const override { return nodeToPixels; }
    Vec2 pixelsPerPoint() const override { return {worldToPixels.a, -worldToPixels.d}; }
    void picture(const Picture& picture, const Rect& target, Blend blend) override;
    void rectangle(const Rect& target, Color color, double opacity, Blend blend) override;
    void triangles(const Texture* texture, const std::vector<Vertex>& corners, Blend blend) override;
    void beginMasked() override;
    void endMasked(const Picture& mask, const Rect& target, bool isInverted) override;
    std::shared_ptr<Texture> endKept() override;

private:
    void send();
    SDL_Texture* leaveLayer(); // returns the layer's texture
    // Draws convex shapes with three or four corners each, cut to the clip.
    void draw(SDL_Texture* texture, Blend blend, std::span<const SDL_Vertex> corners, size_t cornersOfEach);
    void addCut(std::span<const SDL_Vertex> shape, const PixelBox& box);
    void addFaded(std::span<const SDL_Vertex> shape);
    SDL_FPoint toPixels(Vec2 point) const;
    std::array<SDL_Vertex, 4> quad(const Rect& target, const Rect& textureArea, SDL_Color color) const;

    std::shared_ptr<Device> device;
    Batches pending;
    int sent = 0;

    Transform worldToPixels;
    Transform nodeToPixels;
    Color tint;
    double opacity = 1;
    Clip clip;
    std::vector<PixelBox> clipBoxes;
    struct {
        float top, solidTop, solidBottom, bottom; // in pixels
        bool isOn = false;
    } fade;
    std::vector<SDL_Vertex> mesh; // a member, so that its memory is reused

    Size targetSize;                                 // in pixels
    std::vector<SDL_Texture*> outerTargets;          // the targets below the masked layers that are open
    std::vector<std::unique_ptr<SdlTexture>> layers; // reused in the next frame
};
