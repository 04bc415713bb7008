// The window and what draws into it, through SDL. Textures hold on to the device, so it ends with the last of
// them.
#pragma once

#include "engine/graphics/picture.h"

#include <memory>
#include <string>

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;

class Device {
public:
    // A hidden device draws on a machine without a screen too.
    Device(const std::string& title, Size designSize, bool isHidden);
    ~Device();
    Device(const Device&) = delete;

    Size windowSize() const;   // in points of the desktop
    Size sizeInPixels() const; // of what is drawn on
    void show();               // what has been drawn since the last time

    SDL_Renderer* renderer = nullptr;

private:
    SDL_Window* window = nullptr;
};

class SdlTexture final : public Texture {
public:
    // One that is shown at less than its size looks better with smaller copies, and takes a third more room.
    SdlTexture(std::shared_ptr<Device> device, const Pixels& premultipliedPixels, bool hasSmallerCopies);
    // A clear one that can be drawn and pasted on. It has no smaller copies, which would not follow.
    SdlTexture(std::shared_ptr<Device> device, int width, int height);
    ~SdlTexture() override;

    void paste(int x, int y, const Pixels& premultipliedPixels) override;

    SDL_Texture* const texture;

private:
    std::shared_ptr<Device> device;
};
