/*
 * Plays the clips of a layout as animations on numbered tracks. Each track has a lane with a
 * current entry and a queue; advance moves the lanes on and collects the callbacks of entries that
 * ended. Then pose lays the lanes over the layout's rest values and passes on only the channels
 * that changed. Callbacks run last, as they may start other animations or remove the skeleton.
 */
#include "engine/layout/skeleton.h"

#include "base/log.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"

#include <algorithm>

namespace {

constexpr double ROUNDING = 1e-6; // frames; the sum of several steps of 1/60 second isn't exact

// A direct child wins over a deeper node of the same name; after that, the first branch that
// contains the name does.
Node* findDeep(const Node& parent, std::string_view name) {
    if (Node* found = parent.child(name))
        return found;
    for (const NodePtr& child : parent.children())
        if (Node* found = findDeep(*child, name))
            return found;
    return nullptr;
}

// Makes a colour of the skeleton affect all of its parts.
void tintTogether(Node& node) {
    node.colorReachesChildren = true;
    for (const NodePtr& child : node.children())
        tintTogether(*child);
}

} // namespace

Skeleton::Skeleton(std::string_view layout)
    : timeline(engine().layouts.timeline(layout)),
      body(add(engine().layouts.make(layout))),
      parts(std::make_unique<TimelineParts>(*timeline, *body)) {
    tintTogether(*this);
}

// The lanes can be copied with their clip pointers because both skeletons share the timeline that
// owns the clips. The pose that was last shown isn't copied, so the first pose of the copy sets
// every channel.
Skeleton::Skeleton(const Skeleton& other)
    : Node(other),
      speed(other.speed),
      timeline(other.timeline),
      lanes(other.lanes) {
    const auto& family = other.children();
    const auto place = std::find_if(family.begin(), family.end(),
                                    [&](const NodePtr& child) { return child.get() == other.body; });
    // The body pointer of the original refers to the original's tree, so the copy takes the child
    // at the same place in its own list. The parts must be looked up again for the same reason.
    body = children()[place - family.begin()].get();
    parts = std::make_unique<TimelineParts>(*timeline, *body);
    for (auto& [track, lane] : lanes) {
        lane.current.onEnd = {};
        for (Entry& waiting : lane.waiting)
            waiting.onEnd = {};
    }
}

NodePtr Skeleton::copy() const {
    return std::shared_ptr<Skeleton>(new Skeleton(*this));
}

void Skeleton::play(std::string_view animation, OnEnd onEnd, int track) {
    replace(track, entry(animation, false, std::move(onEnd)));
}

void Skeleton::loop(std::string_view animation, OnEnd onRound, int track) {
    replace(track, entry(animation, true, std::move(onRound)));
}

void Skeleton::thenPlay(std::string_view animation, OnEnd onEnd, int track) {
    queue(track, entry(animation, false, std::move(onEnd)));
}

void Skeleton::thenLoop(std::string_view animation, OnEnd onRound, int track) {
    queue(track, entry(animation, true, std::move(onRound)));
}

// Seeking to 0.25 in a clip of 40 frames shows frame 10 at once. No callback is called here, and a
// lane that is over stays over.
void Skeleton::seek(double part, int track) {
    Entry& current = lanes[track].current;
    current.frame = current.clip ? part * current.clip->length : 0;
    pose();
}

// The view refers to the name in the lane, so it is valid only until the track starts another
// animation.
std::string_view Skeleton::animation(int track) const {
    const auto lane = lanes.find(track);
    return lane == lanes.end() ? std::string_view() : lane->second.current.name;
}

Node* Skeleton::bone(std::string_view name) const {
    return findDeep(*body, name);
}

Vec2 Skeleton::bonePosition(std::string_view name) const {
    const Node* found = bone(name);
    if (!found)
        return {};
    Vec2 place = found->position();
    // A position is in the space of the parent, so each ancestor below the skeleton applies its
    // transform in turn. A bone at (5, 0) in a parent that is merely moved to (10, 0) is at (15,
    // 0).
    for (const Node* node = found->parent(); node != this; node = node->parent())
        place = node->toParent().apply(place);
    return place;
}

Skeleton::Entry Skeleton::entry(std::string_view animation, bool loops, OnEnd onEnd) const {
    const TimelineClip* clip = timeline->find(animation);
    if (!clip)
        logLine(timeline->file + ": there is no animation \"" + std::string(animation) + "\"");
    // A missing clip must not loop: it has length 0, so advance would go round forever without
    // using up any frames.
    return {std::string(animation), clip, loops && clip, std::move(onEnd)};
}

void Skeleton::start(Lane& lane, Entry next) {
    lane.current = std::move(next);
    lane.isOver = false;
}

// The callbacks of the replaced entry and of those waiting are dropped without being called.
void Skeleton::replace(int track, Entry next) {
    Lane& lane = lanes[track];
    lane.waiting.clear();
    start(lane, std::move(next));
    shown.clear(); // the game may have moved a bone, so all are set again
    pose();
}

void Skeleton::queue(int track, Entry next) {
    Lane& lane = lanes[track];
    // A new lane also counts as over, so the first queued animation starts and is posed at once.
    if (lane.isOver)
        return replace(track, std::move(next));
    lane.waiting.push_back(std::move(next));
}

void Skeleton::onEnter() {
    ticking = every(0, [this](double seconds) { advance(seconds); });
}

void Skeleton::advance(double seconds) {
    std::vector<OnEnd> ended; // called after all bones were moved, since a notice may play something else
    // At speed 1, a step of 1/60 second is one frame.
    for (auto& [track, lane] : lanes)
        advance(lane, seconds * 60 * timeline->speed * speed, ended);
    pose();
    posed();
    for (const OnEnd& notice : ended)
        if (isOnStage()) // an earlier notice may have removed the skeleton
            guarded(notice);
}

void Skeleton::advance(Lane& lane, double frames, std::vector<OnEnd>& ended) {
    // One step can pass several ends. A loop of 2 frames that advances by 5 ends two rounds,
    // collects its callback twice and stops at frame 1.
    while (!lane.isOver) {
        Entry& current = lane.current;
        const double length = current.clip ? current.clip->length : 0;
        current.frame += frames;
        // Without the tolerance, a sum of 29.9999999 in a clip of 30 would end one tick late.
        if (current.frame < length - ROUNDING)
            return;
        frames = std::max(current.frame - length, 0.0);
        current.frame = length;
        // Copied, not moved, since a loop needs its callback again after the next round.
        if (current.onEnd)
            ended.push_back(current.onEnd);
        // Checked before the loop flag, so a waiting entry takes over after the current round. It
        // also receives the leftover frames, so no time is lost between animations.
        if (!lane.waiting.empty()) {
            Entry next = std::move(lane.waiting.front());
            lane.waiting.pop_front();
            start(lane, std::move(next));
        } else if (current.loops) {
            current.frame = 0;
        } else {
            lane.isOver = true;
        }
    }
}

void Skeleton::pose() {
    next.resize(timeline->channels.size());
    // Starting from the rest values puts back whatever an earlier animation moved and the current
    // ones don't touch. The lanes follow in ascending order of their tracks, so the highest one is
    // written last.
    std::ranges::transform(timeline->channels, next.begin(), &TimelineChannel::rest);
    for (const auto& [number, lane] : lanes) {
        if (!lane.current.clip)
            continue;
        for (const Track& track : lane.current.clip->tracks)
            next[track.channel] = track.at(lane.current.frame);
    }
    // A board has about eighty skeletons, and most of their parts don't move most of the time.
    for (size_t i = 0; i < next.size(); ++i)
        if (shown.empty() || shown[i] != next[i])
            parts->show(*timeline, static_cast<int>(i), next[i]);
    std::swap(shown, next);
}
