/*
 * Turns records of the animation table into nodes that play them, either once or a few times with
 * playAnimation, or for ever with createAnimation. A layout is built anew for each call, while the
 * frames of a run of pictures come from a cache in the engine, filled on first use and shared by
 * name. The names put there are remembered, so that clearAnimation removes just those. Nodes that
 * play a limited time belong to their parent and remove themselves, so the returned pointers are
 * good only until then.
 */
#include "app/game/animationUtils.h"

#include "base/log.h"
#include "engine/engine.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/layout/skeleton.h"

#include <utility>

namespace {

// A layout's loop runs under this tag; the actionTag of createAnimation goes only to the loop of a
// sprite.
constexpr int LAYOUT_LOOP_TAG = 512;

void place(Node& node, const AnimationRecord& record, const PlayOptions& options) {
    node.setPosition(options.position + record.offset);
    node.setScale(options.scale.x, options.scale.y);
    node.setAnchor(options.anchorPoint);
    node.setRotation(options.rotation);
    node.setSkew(options.rotationSkew);
    // The parent takes shared ownership here. shared_from_this needs a node that a shared pointer
    // already holds, so a node built on the stack can't be passed in.
    options.parent->add(node.shared_from_this(), options.localZOrder);
}

Action end(double seconds, AnimationUtils::Callback done) {
    std::vector<Action> steps{delay(seconds), removeSelf()};
    // An empty std::function throws when it is called, so the step is added only if there is
    // something to call.
    if (done)
        steps.push_back(call(std::move(done)));
    return sequence(std::move(steps));
}

} // namespace

Node* AnimationUtils::playAnimation(const AnimationRecord& record, const PlayOptions& options, int times,
                                    Callback done) {
    require(options.parent != nullptr, "IllegalState!");
    if (record.type == AnimationRecord::Type::TIMELINE) {
        const NodePtr node = engine().layouts.make(record.assetName);
        ClipPlayer player(*node, record.assetName);
        place(*node, record, options);
        if (record.timeSpeed)
            player.setSpeed(*record.timeSpeed);
        if (times == 1)
            player.play(record.timelineName);
        else
            player.loop(record.timelineName);
        // A loop has no end of its own; removing the node stops it. A clip of 0.5 seconds played 3
        // times is removed after 1.5 seconds.
        node->run(end(player.seconds(record.timelineName) * times, std::move(done)));
        return node.get();
    }
    const FrameAnimationPtr frames = getAnimationFromCache(record);
    const auto sprite = std::make_shared<Sprite>(frames->frames.empty() ? nullptr : frames->frames.front());
    if (options.blendFunc)
        sprite->blend = *options.blendFunc;
    place(*sprite, record, options);
    sprite->run(together(repeat(times, animate(frames)), end(frames->duration() * times, std::move(done))));
    return sprite.get();
}

NodePtr AnimationUtils::createAnimation(const AnimationRecord& record, int actionTag) {
    if (record.type == AnimationRecord::Type::TIMELINE) {
        const NodePtr node = engine().layouts.make(record.assetName);
        ClipPlayer player(*node, record.assetName);
        player.setActionTag(LAYOUT_LOOP_TAG);
        player.loop();
        return node;
    }
    const FrameAnimationPtr frames = getAnimationFromCache(record);
    // The frames are shared, so this sets the time for all records of the same name.
    frames->frameTime = record.delayPerUnit;
    auto sprite = std::make_shared<Sprite>(frames->frames.empty() ? nullptr : frames->frames.front());
    if (!frames->frames.empty())
        sprite->run(speed(record.speed, repeatForever(animate(frames))), actionTag);
    return sprite;
}

FrameAnimationPtr AnimationUtils::getAnimationFromCache(const AnimationRecord& record) {
    if (FrameAnimationPtr known = engine().frameAnimations.get(record.name))
        return known;
    Pictures& pictures = engine().pictures;
    if (!record.assetName.empty())
        pictures.loadSheet(record.assetName);
    auto made = std::make_shared<FrameAnimation>();
    made->frameTime = record.delayPerUnit;
    // A missing picture is skipped, and the run gets shorter: 5 names with one missing give 4
    // frames.
    for (const std::string& name : record.frameNames)
        if (PicturePtr frame = pictures.find(name))
            made->frames.push_back(std::move(frame));
        else
            logLine("!! utils.loadAnimation !! can't find the frame -> \t" + name);
    engine().frameAnimations.put(record.name, made);
    // Frames that were already in the cache returned above, and so aren't registered.
    registered.insert(record.name);
    return made;
}

double AnimationUtils::getAnimationDuration(const AnimationRecord& record) const {
    const FrameAnimationPtr frames = engine().frameAnimations.get(record.name);
    return frames ? frames->duration() : 0;
}

void AnimationUtils::clearAnimation() {
    // The set is emptied before the loop, which runs over the old names.
    for (const std::string& name : std::exchange(registered, {}))
        engine().frameAnimations.remove(name);
}

Node* playSkeleton(Node& parent, std::string_view asset, std::string_view animation, Vec2 position,
                   int order) {
    Skeleton* const skeleton = parent.add(std::make_shared<Skeleton>(asset), order);
    skeleton->setPosition(position);
    // The skeleton calls this itself, so the plain pointer is still good.
    skeleton->play(animation, [skeleton] { skeleton->removeFromParent(); });
    return skeleton;
}
