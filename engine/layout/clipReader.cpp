#include "engine/layout/clipReader.h"

#include "base/dataFile.h"
#include "engine/layout/layout.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

double linear(double t) {
    return t;
}
double smooth(double t) {
    return (1 - std::cos(std::numbers::pi * t)) / 2;
}
double slowStart(double t) {
    return t * t;
}
double slowEnd(double t) {
    return 1 - (1 - t) * (1 - t);
}
// Goes a tenth beyond the value, and comes back.
double beyond(double t) {
    constexpr double OVERSHOOT = 1.70158;
    const double back = t - 1;
    return back * back * ((OVERSHOOT + 1) * back + OVERSHOOT) + 1;
}
// Falls onto the value, and bounces three times.
double bounce(double t) {
    constexpr double WIDTH = 2.75, STEEPNESS = 7.5625;
    struct Hop {
        double end, middle, height;
    };
    constexpr Hop HOPS[] = {
        {1 / WIDTH, 0, 0}, {2 / WIDTH, 1.5 / WIDTH, 0.75}, {2.5 / WIDTH, 2.25 / WIDTH, 0.9375}};
    for (const Hop& hop : HOPS)
        if (t < hop.end)
            return STEEPNESS * (t - hop.middle) * (t - hop.middle) + hop.height;
    const double last = t - 2.625 / WIDTH;
    return STEEPNESS * last * last + 0.984375;
}

// "hold" has no function: the value doesn't change until the frame of the key.
constexpr std::pair<std::string_view, Easing> EASINGS[] = {
    {"smooth", smooth}, {"linear", linear}, {"in", slowStart}, {"out", slowEnd},
    {"beyond", beyond}, {"bounce", bounce}, {"hold", nullptr},
};

// How a value in a clip changes the one in the layout.
enum class Relation { REPLACES, ADDS, MULTIPLIES };

struct TrackForm {
    std::string_view key;
    PartProperty property;
    Relation relation;
    std::string_view example; // an example of one key, for faults
};

constexpr TrackForm TRACK_FORMS[] = {
    {"at", PartProperty::PLACE, Relation::REPLACES, "[frame, x, y]"},
    {"by", PartProperty::PLACE, Relation::ADDS, "[frame, x, y]"},
    {"scale", PartProperty::SCALE, Relation::REPLACES, "[frame, factor] or [frame, x, y]"},
    {"grow", PartProperty::SCALE, Relation::MULTIPLIES, "[frame, factor] or [frame, x, y]"},
    {"rotation", PartProperty::ROTATION, Relation::REPLACES, "[frame, degrees]"},
    {"turn", PartProperty::ROTATION, Relation::ADDS, "[frame, degrees]"},
    {"skew", PartProperty::SKEW, Relation::REPLACES, "[frame, x, y]"},
    {"opacity", PartProperty::OPACITY, Relation::REPLACES, "[frame, 0 to 255]"},
    {"color", PartProperty::COLOR, Relation::REPLACES, "[frame, \"#rrggbb\"]"},
    {"picture", PartProperty::PICTURE, Relation::REPLACES, "[frame, \"name\"]"},
    {"visible", PartProperty::VISIBILITY, Relation::REPLACES, "[frame, true or false]"},
    {"order", PartProperty::ORDER, Relation::REPLACES, "[frame, number]"},
};

struct NamedPart {
    std::string path;
    const LayoutPart* part;
};

void listParts(const LayoutPart& parent, const std::string& prefix, std::vector<NamedPart>& all) {
    for (const LayoutPart& part : parent.parts) {
        all.push_back({prefix + part.name, &part});
        listParts(part, fmt::format("{}{}/", prefix, part.name), all);
    }
}

class Reader {
public:
    Reader(const LayoutPart& root, Faults& heardFaults) : faults(heardFaults) { listParts(root, "", parts); }

    void readClip(const SourceValue& source) {
        TimelineClip clip;
        clip.name = source.key;
        clip.first = timeline.length();
        if (timeline.find(clip.name))
            faults.add(source.line, fmt::format("there is already a clip \"{}\"", clip.name));
        Properties properties(source, faults);
        properties.ignoreRest(); // the other entries are the names of parts
        clip.loops = properties.truth("loops", false);
        clip.length = properties.whole("length", 0);
        for (const SourceValue& moved : source.items)
            if (moved.key != "loops" && moved.key != "length")
                readMoves(moved, clip);
        double lastKey = 0;
        for (const Track& track : clip.tracks)
            lastKey = std::max(lastKey, track.keys.back().frame);
        if (clip.length == 0)
            clip.length = static_cast<int>(std::ceil(lastKey));
        if (clip.length < lastKey)
            faults.add(source.line, fmt::format("\"{}\" has keys behind its length", clip.name));
        if (clip.length < 1) {
            // A clip with a single pose still needs one frame to show it.
            clip.length = 1;
        }
        timeline.clips.push_back(std::move(clip));
    }

    Timeline timeline;

private:
    const NamedPart* findPart(const SourceValue& moved) {
        const std::string ending = "/" + moved.key;
        const NamedPart* found = nullptr;
        for (const NamedPart& candidate : parts) {
            if (candidate.path == moved.key)
                return &candidate;
            if (!candidate.path.ends_with(ending))
                continue;
            if (found) {
                faults.add(moved.line, fmt::format("\"{}\" may be \"{}\" or \"{}\"", moved.key, found->path,
                                                   candidate.path));
                return nullptr;
            }
            found = &candidate;
        }
        if (!found)
            faults.add(moved.line, fmt::format("there is no part \"{}\"", moved.key));
        return found;
    }

    void readMoves(const SourceValue& moved, TimelineClip& clip) {
        const NamedPart* named = findPart(moved);
        if (!named)
            return;
        Properties properties(moved, faults);
        for (const TrackForm& form : TRACK_FORMS) {
            const SourceValue* keys = properties.find(form.key);
            if (!keys)
                continue;
            Track track{channel(*named, form.property), {}};
            const bool isTaken = std::any_of(clip.tracks.begin(), clip.tracks.end(), [&](const Track& other) {
                return other.channel == track.channel;
            });
            if (isTaken) {
                faults.add(keys->line,
                           fmt::format("\"{}\" moves what another entry moves already", form.key));
                continue;
            }
            readKeys(*keys, form, track);
            if (!track.keys.empty())
                clip.tracks.push_back(std::move(track));
        }
    }

    void readKeys(const SourceValue& source, const TrackForm& form, Track& track) {
        const PartValue rest = timeline.channels[track.channel].rest;
        if (!source.isList() || source.items.empty())
            faults.add(source.line, wrongKey(form));
        for (const SourceValue& written : source.items) {
            std::optional<TimelineKey> key = readKey(written, form, rest);
            if (!key) {
                faults.add(written.line, wrongKey(form));
                continue;
            }
            if (!track.keys.empty() && key->frame <= track.keys.back().frame) {
                faults.add(written.line,
                           fmt::format("the keys of \"{}\" don't go forward in time", form.key));
                continue;
            }
            // If a track has no key at the start, it begins with the value in the layout.
            if (track.keys.empty() && key->frame > 0)
                track.keys.push_back({0, rest, linear});
            track.keys.push_back(*key);
        }
    }

    static std::string wrongKey(const TrackForm& form) {
        std::string easings;
        for (const auto& [name, easing] : EASINGS)
            easings += (easings.empty() ? "" : ", ") + std::string(name);
        return fmt::format("a key of \"{}\" is {}, and behind it may stand one of {}", form.key, form.example,
                           easings);
    }

    std::optional<TimelineKey> readKey(const SourceValue& written, const TrackForm& form,
                                       const PartValue& rest) {
        std::vector<SourceValue> entries = written.items;
        if (!written.isList() || entries.size() < 2 || !entries[0].isNumber() || entries[0].number < 0)
            return std::nullopt;
        const bool changesAtOnce = form.property >= PartProperty::PICTURE;
        TimelineKey key{entries[0].number, {}, changesAtOnce ? nullptr : smooth};
        if (entries.size() > 2 && entries.back().isText()) {
            const auto easing = std::find_if(std::begin(EASINGS), std::end(EASINGS), [&](const auto& known) {
                return known.first == entries.back().text;
            });
            if (easing == std::end(EASINGS))
                return std::nullopt;
            key.easing = easing->second;
            entries.pop_back();
        }
        entries.erase(entries.begin());
        const auto value = readValue(entries, form.property);
        if (!value)
            return std::nullopt;
        key.value = *value;
        for (size_t i = 0; i < key.value.size(); ++i) {
            if (form.relation == Relation::ADDS)
                key.value[i] += rest[i];
            if (form.relation == Relation::MULTIPLIES)
                key.value[i] *= rest[i];
        }
        return key;
    }

    std::optional<PartValue> readValue(const std::vector<SourceValue>& entries, PartProperty property) {
        const SourceValue& first = entries[0];
        const bool isOne = entries.size() == 1;
        const bool isPair = entries.size() == 2 && first.isNumber() && entries[1].isNumber();
        switch (property) {
        case PartProperty::PLACE:
        case PartProperty::SKEW:
            return isPair ? std::optional(PartValue{first.number, entries[1].number}) : std::nullopt;
        case PartProperty::SCALE:
            if (isOne && first.isNumber())
                return PartValue{first.number, first.number};
            return isPair ? std::optional(PartValue{first.number, entries[1].number}) : std::nullopt;
        case PartProperty::ROTATION:
        case PartProperty::OPACITY:
        case PartProperty::ORDER:
            return isOne && first.isNumber() ? std::optional(PartValue{first.number}) : std::nullopt;
        case PartProperty::VISIBILITY:
            return isOne && first.kind == SourceValue::Kind::TRUTH ? std::optional(PartValue{first.number})
                                                                   : std::nullopt;
        case PartProperty::COLOR: {
            const auto color = isOne && first.isText() ? parseColor(first.text) : std::nullopt;
            return color ? std::optional(colorValue(*color)) : std::nullopt;
        }
        case PartProperty::PICTURE:
            return isOne && first.isText() ? std::optional(pictureValue(first.text)) : std::nullopt;
        }
        return std::nullopt;
    }

    static PartValue colorValue(Color color) {
        return {double(color.red), double(color.green), double(color.blue)};
    }

    PartValue pictureValue(const std::string& name) {
        return {static_cast<double>(placeOf(timeline.pictures, name))};
    }

    static int placeOf(std::vector<std::string>& names, const std::string& name) {
        const auto found = std::find(names.begin(), names.end(), name);
        if (found != names.end())
            return static_cast<int>(found - names.begin());
        names.push_back(name);
        return static_cast<int>(names.size()) - 1;
    }

    int channel(const NamedPart& named, PartProperty property) {
        const int part = placeOf(timeline.parts, named.path);
        auto& channels = timeline.channels;
        const auto found = std::find_if(channels.begin(), channels.end(), [&](const TimelineChannel& known) {
            return known.part == part && known.property == property;
        });
        if (found != channels.end())
            return static_cast<int>(found - channels.begin());
        channels.push_back({part, property, restOf(*named.part, property)});
        return static_cast<int>(channels.size()) - 1;
    }

    PartValue restOf(const LayoutPart& part, PartProperty property) {
        switch (property) {
        case PartProperty::PLACE:
            return {part.place.x, part.place.y};
        case PartProperty::SCALE:
            return {part.scale.x, part.scale.y};
        case PartProperty::ROTATION:
            return {part.rotation};
        case PartProperty::SKEW:
            return {part.skew.x, part.skew.y};
        case PartProperty::OPACITY:
            return {part.opacity};
        case PartProperty::COLOR:
            return colorValue(part.color.value_or(WHITE));
        case PartProperty::PICTURE:
            return pictureValue(part.picture);
        case PartProperty::VISIBILITY:
            return {part.isVisible ? 1.0 : 0.0};
        case PartProperty::ORDER:
            return {static_cast<double>(part.order)};
        }
        return {};
    }

    std::vector<NamedPart> parts;
    Faults& faults;
};

} // namespace

Timeline readClips(const SourceValue& clips, const LayoutPart& root, Faults& faults) {
    Reader reader(root, faults);
    if (clips.kind != SourceValue::Kind::NOTHING && !clips.isTable())
        faults.add(clips.line, "\"clips\" should be a table: { ... }");
    for (const SourceValue& clip : clips.items)
        reader.readClip(clip);
    return std::move(reader.timeline);
}
