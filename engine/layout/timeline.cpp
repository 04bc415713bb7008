/*
 * Works out what a clip looks like at a given frame and applies it to a tree of nodes. Track::at
 * yields the value of one channel, and TimelineParts::show hands it to the setter for that
 * channel's property. Paths are resolved to nodes once, in the constructor, so later calls need
 * only an index.
 */
#include "engine/layout/timeline.h"

#include "base/log.h"
#include "engine/layout/partTypes.h"
#include "engine/stage/node.h"

#include <algorithm>
#include <cmath>

namespace {

uint8_t colorChannel(double value) {
    // An easing may overshoot, so the value is limited before the cast: 260.4 becomes 255 and -3
    // becomes 0 instead of wrapping around.
    return static_cast<uint8_t>(std::clamp(std::lround(value), 0L, 255L));
}

NodePtr findPart(const Node& root, std::string_view path) {
    const Node* node = &root;
    // Takes one name at a time: "panel/ok" finds "panel", then "ok" within it. An empty path is
    // the root itself.
    while (node && !path.empty()) {
        const size_t slash = std::min(path.find('/'), path.size());
        node = findChildPart(*node, path.substr(0, slash));
        path.remove_prefix(std::min(slash + 1, path.size()));
    }
    return node ? std::const_pointer_cast<Node>(node->shared_from_this()) : nullptr;
}

} // namespace

PartValue Track::at(double frame) const {
    // Finds the first key after the frame, so a frame exactly on a key gets that key's value. The
    // keys must be sorted by frame, and there must be at least one.
    const auto next = std::upper_bound(keys.begin(), keys.end(), frame,
                                       [](double when, const TimelineKey& key) { return when < key.frame; });
    if (next == keys.begin())
        return keys.front().value;
    const TimelineKey& before = *(next - 1);
    // The value holds after the last key, and also up to a key without easing, which then takes
    // effect in one jump.
    if (next == keys.end() || !next->easing)
        return before.value;
    // The divisor is above zero, since the frame lies at or after one key and before the other.
    // Between keys at 10 and 20, frame 15 gives 0.5 to the easing.
    const double progress = next->easing((frame - before.frame) / (next->frame - before.frame));
    PartValue value;
    for (size_t i = 0; i < value.size(); ++i)
        value[i] = before.value[i] + (next->value[i] - before.value[i]) * progress;
    return value;
}

const TimelineClip* Timeline::find(std::string_view clip) const {
    const auto found = std::find_if(clips.begin(), clips.end(),
                                    [clip](const TimelineClip& candidate) { return candidate.name == clip; });
    return found == clips.end() ? nullptr : &*found;
}

TimelineParts::TimelineParts(const Timeline& timeline, const Node& root) {
    nodes.reserve(timeline.parts.size());
    for (const std::string& path : timeline.parts) {
        const NodePtr node = findPart(root, path);
        if (!node)
            logLine(timeline.file + ": its clips move \"" + path + "\", which \"" + root.name + "\" lacks");
        // A missing part is stored as well, so that the indexes still match the timeline's list of
        // parts.
        nodes.push_back(node);
    }
}

void TimelineParts::show(const Timeline& timeline, int channel, const PartValue& value) const {
    const TimelineChannel& shown = timeline.channels[channel];
    const NodePtr node = nodes[shown.part].lock();
    if (!node)
        return;
    switch (shown.property) {
    case PartProperty::PLACE:
        return node->setPosition({value[0], value[1]});
    case PartProperty::SCALE:
        return node->setScale(value[0], value[1]);
    case PartProperty::ROTATION:
        return node->setRotation(value[0]);
    case PartProperty::SKEW:
        return node->setSkew({value[0], value[1]});
    case PartProperty::OPACITY:
        return node->setOpacity(std::clamp(value[0], 0.0, 255.0));
    case PartProperty::COLOR:
        return node->setColor({colorChannel(value[0]), colorChannel(value[1]), colorChannel(value[2])});
    case PartProperty::PICTURE:
        // Relies on picture keys having no easing: halfway between the indexes 1 and 4 would be
        // 2.5, which is cut to picture 2.
        return showPartPicture(*node, timeline.pictures[static_cast<size_t>(value[0])]);
    case PartProperty::VISIBILITY:
        return node->setVisible(value[0] != 0);
    case PartProperty::ORDER:
        return node->setOrder(static_cast<int>(value[0]));
    }
}
