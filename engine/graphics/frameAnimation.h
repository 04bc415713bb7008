// Pictures that are shown one after another, like a film.
//
//     sprite->run(repeatForever(animate(engine().frameAnimations.get("hammer"))));
#pragma once

#include "engine/graphics/picture.h"
#include "engine/stage/action.h"

#include <string>
#include <unordered_map>
#include <vector>

struct FrameAnimation {
    std::vector<PicturePtr> frames;
    double frameTime = 1.0 / 15; // seconds; changing it also affects animations that are already playing

    double duration() const { return static_cast<double>(frames.size()) * frameTime; }
};

using FrameAnimationPtr = std::shared_ptr<FrameAnimation>;

// Shows the frames on a sprite, one after another. The last one stays.
Action animate(FrameAnimationPtr animation, bool isBackwards = false);

// Animations that are shared by name.
class FrameAnimations {
public:
    void put(const std::string& name, FrameAnimationPtr animation) { byName[name] = std::move(animation); }
    // Null when there is none with this name.
    FrameAnimationPtr get(const std::string& name) const;
    void remove(const std::string& name) { byName.erase(name); }

private:
    std::unordered_map<std::string, FrameAnimationPtr> byName;
};
