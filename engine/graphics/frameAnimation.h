// Pictures shown one after the other, like a film.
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
    double frameTime = 1.0 / 15; // seconds; a change holds for all who play it, also for those at it

    double duration() const { return static_cast<double>(frames.size()) * frameTime; }
};

using FrameAnimationPtr = std::shared_ptr<FrameAnimation>;

// Shows each frame in turn on a sprite, which keeps the last one.
Action animate(FrameAnimationPtr animation, bool isBackwards = false);

// The animations that are shared by name.
class FrameAnimations {
public:
    void put(const std::string& name, FrameAnimationPtr animation) { byName[name] = std::move(animation); }
    // Null when there is none of that name.
    FrameAnimationPtr get(const std::string& name) const;
    void remove(const std::string& name) { byName.erase(name); }

private:
    std::unordered_map<std::string, FrameAnimationPtr> byName;
};
