// The clips of one layout file: how its parts change over time.
//
// All clips are placed one after another on one timeline, so that each frame has a unique number. A clip of n
// frames takes n sixtieths of a second at speed 1. Its first frame shows the keys at 0, and at its end it has
// reached the keys at n.
#pragma once

#include "base/geometry.h"

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Node;
class Properties;

// The properties that a clip can change. The last three change at once; all others change gradually.
enum class PartProperty { PLACE, SCALE, ROTATION, SKEW, OPACITY, COLOR, PICTURE, VISIBILITY, ORDER };

// Up to three numbers: x and y; or red, green and blue; or the index of a picture in the timeline's list.
using PartValue = std::array<double, 3>;

using Easing = double (*)(double progress);

struct TimelineKey {
    double frame; // in the clip
    PartValue value;
    Easing easing; // for the change from the last key to this one
};

// One property of one part, if any clip changes it.
struct TimelineChannel {
    int part; // index in the timeline's list
    PartProperty property;
    PartValue rest; // the value in the layout
};

struct Track {
    int channel;
    std::vector<TimelineKey> keys;

    PartValue at(double frame) const;
};

struct TimelineClip {
    std::string name;
    int first = 0; // first frame on the timeline
    int length = 0;
    bool loops = false; // repeats by itself
    std::vector<Track> tracks;

    int end() const { return first + length; }
};

class Timeline {
public:
    std::string file;
    std::vector<std::string> parts; // paths such as "panel/ok"; only parts that a clip changes
    std::vector<std::string> pictures;
    std::vector<TimelineChannel> channels;
    std::vector<TimelineClip> clips;
    double speed = 1;

    const TimelineClip* find(std::string_view clip) const; // or null
    int length() const { return clips.empty() ? 0 : clips.back().end(); }
};

using TimelinePtr = std::shared_ptr<const Timeline>;

// The parts of one tree that a timeline changes. A missing part is logged once, and then ignored. So is one
// that is removed later.
class TimelineParts {
public:
    TimelineParts(const Timeline& timeline, const Node& root);

    void show(const Timeline& timeline, int channel, const PartValue& value) const;

private:
    std::vector<std::weak_ptr<Node>> nodes;
};
