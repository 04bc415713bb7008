// Plays the animations of the table (see animationConfig.h), and keeps the frames of each ready by its name.
#pragma once

#include "app/game/animationConfig.h"
#include "base/current.h"
#include "engine/graphics/canvas.h"
#include "engine/graphics/frameAnimation.h"
#include "engine/stage/node.h"

#include <functional>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

class LoadResourcesAsync;
struct LevelDesign;

struct PlayOptions {
    Node* parent = nullptr;
    Vec2 position; // the record's offset comes on top
    Vec2 scale{1, 1};
    int localZOrder = 0;
    Vec2 anchorPoint{0.5, 0.5};
    double rotation = 0;
    Vec2 rotationSkew;
    std::optional<Blend> blendFunc = std::nullopt; // of pictures; a layout has its own
};

class AnimationUtils final : public Current<AnimationUtils> {
public:
    using Callback = std::function<void()>;

    // Plays it `times` times, then removes the node and calls back. Removed before by somebody else, it never
    // calls.
    Node* playAnimation(const AnimationRecord& record, const PlayOptions& options, int times = 1,
                        Callback done = {});
    // A node that plays it for ever. The loop carries the tag as an action.
    NodePtr createAnimation(const AnimationRecord& record, int actionTag = Node::NO_TAG);

    // The frames that all records of that name share. Made, and their sheet loaded, at the first call.
    FrameAnimationPtr getAnimationFromCache(const AnimationRecord& record);
    // 0 for frames that nobody has asked for yet.
    double getAnimationDuration(const AnimationRecord& record) const;
    // Forgets all frames made here; the sheets stay.
    void clearAnimation();

    // The sheets of what any level may play, each once.
    std::vector<std::string> getBasePlists(bool isInfiniteMode) const;
    // Orders the sheets and layouts of all that the level may play.
    void addFiles(const LevelDesign& level, bool isInfiniteMode, LoadResourcesAsync& loading) const;
    // Makes the frame animations that the level may play, so that no first play of them stutters.
    void loadAnimation(const LevelDesign& level, bool isInfiniteMode);

private:
    std::set<std::string> registered;
};
inline AnimationUtils& animationUtils() {
    return AnimationUtils::alive();
}

// Plays one animation of a skeleton, which then goes.
Node* playSkeleton(Node& parent, std::string_view asset, std::string_view animation, Vec2 position,
                   int order);
