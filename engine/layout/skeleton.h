// A creature, a machine or a show that moves by named animations: a layout whose parts are the bones and
// whose clips are the animations.
//
//     auto* balloon = map->add(std::make_shared<Skeleton>("world_map/fireblalloon"));
//     balloon->play("chuxian");
//     balloon->thenLoop("fly");
//
// An animation shows its first frame at once. Bones that it doesn't move stand as the layout has them. It
// goes on with the node's time, not as an action, so `stopActions` doesn't freeze the creature.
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
    // Called each time when an animation has played to its end, so once for every round of a loop.
    using OnEnd = std::function<void()>;

    explicit Skeleton(std::string_view layout);
    // The copy plays the same, without the notices.
    NodePtr copy() const override;

    // Takes the place of what the track plays and of all that waits there. Animations on higher tracks lie
    // over those below. One that is missing is logged and ends at once.
    void play(std::string_view animation, OnEnd onEnd = {}, int track = 0);
    void loop(std::string_view animation, OnEnd onRound = {}, int track = 0);
    // Follows when all before has ended; a loop ends with its round.
    void thenPlay(std::string_view animation, OnEnd onEnd = {}, int track = 0);
    void thenLoop(std::string_view animation, OnEnd onRound = {}, int track = 0);

    // Goes to a part of what the track plays, from 0 to 1: creatures that start together needn't move as one.
    void seek(double part, int track = 0);

    // How long one animation fades into another; without it they change at once.
    void setCrossFade(std::string_view from, std::string_view to, double seconds);

    // The name of what plays, or has played last, on the track.
    std::string_view animation(int track = 0) const;
    double speed = 1;

    // A part by its name, however deep; nodes can be hung on it. Null when there is none.
    Node* bone(std::string_view name) const;
    // Where the bone stands, in the skeleton's space.
    Vec2 bonePosition(std::string_view name) const;
    // After the bones have taken their places for a frame.
    Signal<> posed;

protected:
    Skeleton(const Skeleton& other);
    void onEnter() override;
    void onLeave() override { ticking.stop(); }

private:
    struct Entry {
        std::string name;
        const TimelineClip* clip = nullptr; // nothing when it is missing
        bool loops = false;
        OnEnd onEnd;
        double frame = 0;
    };
    struct Lane {
        Entry current;
        Entry fading; // what the current one takes over from
        double fadeSeconds = 0;
        double fadedSeconds = 0;
        bool isOver = true; // the current one has played once and keeps its last look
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
    std::map<std::pair<std::string, std::string>, double, std::less<>> crossFades;
    Timer ticking;
    Pose shown; // what the bones were told last
};
