#include "engine/layout/skeleton.h"

#include "base/log.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double ROUNDING = 1e-6; // frames; the sum of several steps of 1/60 second isn't exact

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

Skeleton::Skeleton(const Skeleton& other)
    : Node(other),
      speed(other.speed),
      timeline(other.timeline),
      lanes(other.lanes),
      crossFades(other.crossFades) {
    const auto& family = other.children();
    const auto place = std::find_if(family.begin(), family.end(),
                                    [&](const NodePtr& child) { return child.get() == other.body; });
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

void Skeleton::seek(double part, int track) {
    Entry& current = lanes[track].current;
    current.frame = current.clip ? part * current.clip->length : 0;
    pose();
}

void Skeleton::setCrossFade(std::string_view from, std::string_view to, double seconds) {
    crossFades[{std::string(from), std::string(to)}] = seconds;
}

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
    for (const Node* node = found->parent(); node != this; node = node->parent())
        place = node->toParent().apply(place);
    return place;
}

Skeleton::Entry Skeleton::entry(std::string_view animation, bool loops, OnEnd onEnd) const {
    const TimelineClip* clip = timeline->find(animation);
    if (!clip)
        logLine(timeline->file + ": there is no animation \"" + std::string(animation) + "\"");
    return {std::string(animation), clip, loops && clip, std::move(onEnd)};
}

void Skeleton::start(Lane& lane, Entry next) {
    const auto fade = crossFades.find(std::pair(lane.current.name, next.name));
    lane.fadeSeconds = fade == crossFades.end() ? 0 : fade->second;
    lane.fadedSeconds = 0;
    lane.fading = std::move(lane.current);
    lane.current = std::move(next);
    lane.isOver = false;
}

void Skeleton::replace(int track, Entry next) {
    Lane& lane = lanes[track];
    lane.waiting.clear();
    start(lane, std::move(next));
    shown.clear(); // the game may have moved a bone, so all are set again
    pose();
}

void Skeleton::queue(int track, Entry next) {
    Lane& lane = lanes[track];
    if (lane.isOver)
        return replace(track, std::move(next));
    lane.waiting.push_back(std::move(next));
}

void Skeleton::onEnter() {
    ticking = every(0, [this](double seconds) { advance(seconds); });
}

void Skeleton::advance(double seconds) {
    std::vector<OnEnd> ended; // called after all bones were moved, since a notice may play something else
    for (auto& [track, lane] : lanes) {
        lane.fadedSeconds += seconds;
        advance(lane, seconds * 60 * timeline->speed * speed, ended);
    }
    pose();
    posed();
    for (const OnEnd& notice : ended)
        if (isOnStage()) // an earlier notice may have removed the skeleton
            guarded(notice);
}

void Skeleton::advance(Lane& lane, double frames, std::vector<OnEnd>& ended) {
    if (lane.fading.clip && lane.fading.loops)
        lane.fading.frame = std::fmod(lane.fading.frame + frames, lane.fading.clip->length);
    while (!lane.isOver) {
        Entry& current = lane.current;
        const double length = current.clip ? current.clip->length : 0;
        current.frame += frames;
        if (current.frame < length - ROUNDING)
            return;
        frames = std::max(current.frame - length, 0.0);
        current.frame = length;
        if (current.onEnd)
            ended.push_back(current.onEnd);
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
    std::ranges::transform(timeline->channels, next.begin(), &TimelineChannel::rest);
    const auto lay = [](Pose& pose, const Entry& entry) {
        if (!entry.clip)
            return;
        for (const Track& track : entry.clip->tracks)
            pose[track.channel] = track.at(entry.frame);
    };
    for (const auto& [track, lane] : lanes) {
        if (lane.fadedSeconds >= lane.fadeSeconds) {
            lay(next, lane.current);
            continue;
        }
        Pose before = next;
        lay(before, lane.fading);
        lay(next, lane.current);
        for (size_t i = 0; i < next.size(); ++i)
            next[i] = mixValues(timeline->channels[i].property, before[i], next[i],
                                lane.fadedSeconds / lane.fadeSeconds);
    }
    // A board has about eighty skeletons, and most of their parts don't move most of the time.
    for (size_t i = 0; i < next.size(); ++i)
        if (shown.empty() || shown[i] != next[i])
            parts->show(*timeline, static_cast<int>(i), next[i]);
    std::swap(shown, next);
}
