// The named clips of one layout file: what its parts do over time.
//
// All clips of a file stand one behind the other on one line of frames, so that frame numbers count through.
// A clip of n frames covers n sixtieths of a second at speed 1; its first frame shows the keys at 0, and
// where it ends it has reached the keys at n.
#pragma once

#include "base/geometry.h"

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Node;
class Properties;

// What a clip can move. The last three change at once, the others pass through all values between.
enum class PartProperty { PLACE, SCALE, ROTATION, SKEW, OPACITY, COLOR, PICTURE, VISIBILITY, ORDER };

// Up to three numbers: x and y; red, green and blue; the number of a picture in the timeline's list.
using PartValue = std::array<double, 3>;

using Easing = double (*)(double progress);

struct TimelineKey {
    double frame; // in the clip
    PartValue value;
    Easing easing; // of the way from the key before
};

// One property of one part that some clip moves.
struct TimelineChannel {
    int part; // in the timeline's list
    PartProperty property;
    PartValue rest; // what the layout says without any clip
};

struct Track {
    int channel;
    std::vector<TimelineKey> keys;

    PartValue at(double frame) const;
};

struct TimelineClip {
    std::string name;
    int first = 0; // on the timeline
    int length = 0;
    bool loops = false; // on its own account
    std::vector<Track> tracks;

    int end() const { return first + length; }
};

class Timeline {
public:
    std::string file;
    std::vector<std::string> parts; // "panel/ok"; only those that a clip moves
    std::vector<std::string> pictures;
    std::vector<TimelineChannel> channels;
    std::vector<TimelineClip> clips;
    double speed = 1;

    const TimelineClip* find(std::string_view clip) const; // or null
    int length() const { return clips.empty() ? 0 : clips.back().end(); }
};

using TimelinePtr = std::shared_ptr<const Timeline>;

// Between two values. A rotation takes the short way round.
PartValue mixValues(PartProperty property, const PartValue& from, const PartValue& to, double progress);

// The parts of one tree that a timeline moves. A part that is missing is told once in the log, and then left
// out; one that goes away later is just left out.
class TimelineParts {
public:
    TimelineParts(const Timeline& timeline, const Node& root);

    void show(const Timeline& timeline, int channel, const PartValue& value) const;

private:
    std::vector<std::weak_ptr<Node>> nodes;
};
