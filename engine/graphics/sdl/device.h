// The window, and the renderer that draws into it with SDL. Each texture keeps the device alive, so it ends
// with the last one.
#pragma once

#include "engine/graphics/picture.h"

#include <memory>
#include <string>

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;

class Device {
public:
    // A hidden device also works on a machine without a screen.
    Device(const std::string& title, Size designSize, bool isHidden);
    ~Device();
    Device(const Device&) = delete;

    Size windowSize() const;   // in points of the desktop
    Size sizeInPixels() const; // of the area that is drawn on
    void show();               // shows everything that was drawn since the last call

    SDL_Renderer* renderer = nullptr;

private:
    SDL_Window* window = nullptr;
};

class SdlTexture final : public Texture {
public:
    // A texture that is shown smaller than it is looks better with smaller copies, but needs a third more
    // memory.
    SdlTexture(std::shared_ptr<Device> device, const Pixels& premultipliedPixels, bool hasSmallerCopies);
    // An empty texture that can be drawn on, and into which pixels can be pasted. It has no smaller copies,
    // since these wouldn't be updated.
    SdlTexture(std::shared_ptr<Device> device, int width, int height);
    ~SdlTexture() override;

    void paste(int x, int y, const Pixels& premultipliedPixels) override;

    SDL_Texture* const texture;

private:
    std::shared_ptr<Device> device;
};
