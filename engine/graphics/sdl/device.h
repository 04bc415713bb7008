// The window, and the renderer that draws into it with SDL. Each texture keeps the device alive, so it ends
// with the last one.
#pragma once

#include "engine/graphics/picture.h"

#include <memory>
#include <set>
#include <string>

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;
class SdlTexture;

class Device {
public:
    // A hidden device also works on a machine without a screen.
    Device(const std::string& title, Size designSize, bool isHidden);
    ~Device();
    Device(const Device&) = delete;

    Size windowSize() const;   // in points of the desktop
    Size sizeInPixels() const; // of the area that is drawn on
    void show();               // shows everything that was drawn since the last call
    // Begins anew after the system has taken the graphics away. All textures are empty then, but for those
    // that keep their pixels.
    void renew();
    double megabytes() const; // of all textures

    SDL_Renderer* renderer = nullptr;

private:
    friend class SdlTexture;

    void openRenderer();

    std::set<SdlTexture*> textures;
    SDL_Window* window = nullptr;
};

class SdlTexture final : public Texture {
public:
    // An empty texture that can be drawn on, and into which pixels can be pasted.
    SdlTexture(std::shared_ptr<Device> device, int width, int height);
    // Keeps a copy of its pixels, for the case that the system takes the graphics away.
    SdlTexture(std::shared_ptr<Device> device, Pixels premultipliedPixels);
    ~SdlTexture() override;

    void paste(int x, int y, const Pixels& premultipliedPixels) override;

    SDL_Texture* texture = nullptr;

private:
    friend class Device;

    void open(); // also after the last one has ended with its renderer

    std::shared_ptr<Device> device;
    const Pixels kept;
};
