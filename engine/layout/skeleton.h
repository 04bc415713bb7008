// A creature, a machine or an effect that plays named animations. It is a layout whose parts are the bones,
// and whose clips are the animations.
//
//     auto* balloon = map->add(std::make_shared<Skeleton>("world_map/fireblalloon"));
//     balloon->play("chuxian");
//     balloon->thenLoop("fly");
//
// The first frame of an animation is shown at once. Bones that it doesn't move are placed as in the layout.
// Animations aren't actions of the node, so `stopActions` doesn't stop them.
#pragma once

#include "engine/layout/timeline.h"
#include "engine/stage/node.h"

#include <deque>
#include <functional>
#include <map>
#include <string>
#include <string_view>

class Skeleton final : public Node {
public:
    // Called each time an animation has ended. For a loop, that is after each round.
    using OnEnd = std::function<void()>;

    explicit Skeleton(std::string_view layout);
    // The copy plays the same animations, but without the callbacks.
    NodePtr copy() const override;

    // Replaces the animation of this track, and all that wait for it. Animations on higher tracks override
    // those on lower ones. A missing animation is logged, and ends at once.
    void play(std::string_view animation, OnEnd onEnd = {}, int track = 0);
    void loop(std::string_view animation, OnEnd onRound = {}, int track = 0);
    // Plays the animation when all earlier ones have ended. A loop ends after its current round.
    void thenPlay(std::string_view animation, OnEnd onEnd = {}, int track = 0);
    void thenLoop(std::string_view animation, OnEnd onRound = {}, int track = 0);

    // Jumps to a place in the current animation, from 0 to 1. So creatures that start together needn't move
    // in the same way.
    void seek(double part, int track = 0);

    // The name of the animation that is playing, or was played last.
    std::string_view animation(int track = 0) const;
    double speed = 1;

    // Finds a part by its name at any depth. Nodes can be added to it. Null when there is none.
    Node* bone(std::string_view name) const;
    // The place of the bone in the skeleton's space.
    Vec2 bonePosition(std::string_view name) const;
    // Emitted in each frame after the bones have been moved.
    Signal<> posed;

protected:
    Skeleton(const Skeleton& other);
    void onEnter() override;
    void onLeave() override { ticking.stop(); }

private:
    struct Entry {
        std::string name;
        const TimelineClip* clip = nullptr; // null when the animation is missing
        bool loops = false;
        OnEnd onEnd;
        double frame = 0;
    };
    struct Lane {
        Entry current;
        bool isOver = true; // the current animation has ended, and its last frame stays
        std::deque<Entry> waiting;
    };
    using Pose = std::vector<PartValue>; // a value for each channel

    Entry entry(std::string_view animation, bool loops, OnEnd onEnd) const;
    void start(Lane& lane, Entry next);
    void replace(int track, Entry next);
    void queue(int track, Entry next);
    void advance(double seconds);
    void advance(Lane& lane, double frames, std::vector<OnEnd>& ended);
    void pose();

    TimelinePtr timeline;
    Node* body; // the layout's root, a child of this node
    std::unique_ptr<TimelineParts> parts;
    std::map<int, Lane> lanes;
    Timer ticking;
    Pose shown; // the values that were last set
    Pose next;  // kept only for its memory, which each frame needs again
};
