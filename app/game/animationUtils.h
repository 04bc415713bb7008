// Plays the animations of the table (see animationConfig.h), and keeps their frames in memory by name.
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
    Vec2 position; // the record's `offset` is added to this
    Vec2 scale{1, 1};
    int localZOrder = 0;
    Vec2 anchorPoint{0.5, 0.5};
    double rotation = 0;
    Vec2 rotationSkew;
    std::optional<Blend> blendFunc = std::nullopt; // for single pictures; layouts define their own
};

class AnimationUtils final : public Current<AnimationUtils> {
public:
    using Callback = std::function<void()>;

    // Plays the animation `times` times, then removes its node and calls back. When the node is removed
    // earlier, `done` isn't called.
    Node* playAnimation(const AnimationRecord& record, const PlayOptions& options, int times = 1,
                        Callback done = {});
    // Makes a node that plays the animation for ever. The tag is given to the action, so that it can be
    // stopped.
    NodePtr createAnimation(const AnimationRecord& record, int actionTag = Node::NO_TAG);

    // The frames of a record. The first call loads their sheet; all records with the same name share the
    // frames.
    FrameAnimationPtr getAnimationFromCache(const AnimationRecord& record);
    // In seconds; 0 when the frames haven't been loaded yet.
    double getAnimationDuration(const AnimationRecord& record) const;
    // Drops all frames; their sheets stay in memory.
    void clearAnimation();

    // The sheets that every level needs.
    std::vector<std::string> getBasePlists(bool isInfiniteMode) const;
    // Adds the sheets and layouts that the level may need to those that are being loaded.
    void addFiles(const LevelDesign& level, bool isInfiniteMode, LoadResourcesAsync& loading) const;
    // Prepares the animations that the level may play, so that none of them stutters when it is first played.
    void loadAnimation(const LevelDesign& level, bool isInfiniteMode);

private:
    std::set<std::string> registered;
};
inline AnimationUtils& animationUtils() {
    return AnimationUtils::alive();
}

// Plays one animation of a skeleton, and then removes it.
Node* playSkeleton(Node& parent, std::string_view asset, std::string_view animation, Vec2 position,
                   int order);
