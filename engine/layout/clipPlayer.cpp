#include "engine/layout/clipPlayer.h"

#include "base/errors.h"
#include "base/log.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"

#include <cmath>

namespace {

constexpr double ROUNDING = 1e-6; // frames; the sum of several steps of 1/60 second isn't exact

} // namespace

// The frames of one play. `end` isn't included.
struct ClipPlayer::Section {
    double first = 0;
    double end = 0;
    double last = 0; // the frame that is shown afterwards

    double length() const { return end - first; }
};

struct ClipPlayer::State {
    class Work;

    TimelinePtr timeline;
    TimelineParts parts;
    std::weak_ptr<Node> root;
    double speed;
    int actionTag = Node::NO_TAG;
    RunningAction running;

    Section section(std::string_view clip) const {
        if (clip == WHOLE)
            return {0, double(timeline->length()), double(timeline->length())};
        const TimelineClip* found = timeline->find(clip);
        if (!found) {
            logLine(timeline->file + ": there is no clip \"" + std::string(clip) + "\"");
            return {};
        }
        return {double(found->first), double(found->end()), double(found->end())};
    }

    Section section(int first, int last) const {
        require(0 <= first && first <= last, "The frames of a clip go from the lower to the higher");
        const double end = last + 1;
        const bool endsAClip = std::any_of(timeline->clips.begin(), timeline->clips.end(),
                                           [end](const TimelineClip& clip) { return clip.end() == end; });
        return {double(first), end, endsAClip ? end : last};
    }

    void show(const TimelineClip& clip, double frame) const {
        for (const Track& track : clip.tracks)
            parts.show(*timeline, track.channel, track.at(frame));
    }

    // Shows a frame. Clips that have ended since the last one are left in their final state.
    void show(double before, double now) const {
        for (const TimelineClip& clip : timeline->clips)
            if (clip.first <= now && clip.end() > before)
                show(clip, std::min<double>(now - clip.first, clip.length));
    }

    // Shows the final state of a section, but nothing of the clip that follows on the timeline.
    void showEnd(double before, const Section& section) const {
        show(before, section.last == section.end ? std::nextafter(section.end, 0) : section.last);
    }
};

class ClipPlayer::State::Work final : public ActionWork {
public:
    Work(std::shared_ptr<State> playerState, Section playedSection, bool isLoop, OnEnd endNotice)
        : state(std::move(playerState)),
          section(playedSection),
          loops(isLoop),
          now(playedSection.first),
          onEnd(std::move(endNotice)) {}

    std::optional<double> advance(ActionTarget&, double seconds) override {
        const double framesPerSecond = 60 * state->speed;
        double before = now;
        now += seconds * framesPerSecond;
        if (now >= section.end - ROUNDING) {
            const double beyond = std::max(now - section.end, 0.0);
            if (section.length() > 0)
                state->showEnd(before, section);
            if (!loops) {
                if (onEnd)
                    guarded(onEnd);
                return std::min(beyond / framesPerSecond, seconds);
            }
            before = section.first;
            now = section.first + std::fmod(beyond, section.length());
        }
        state->show(before, std::min(now, section.last));
        return std::nullopt;
    }

private:
    const std::shared_ptr<State> state;
    const Section section;
    const bool loops;
    double now;
    const OnEnd onEnd;
};

void ClipPlayer::start(Section section, bool loops, OnEnd onEnd) {
    State& player = get();
    player.running.stop();
    const NodePtr node = player.root.lock();
    if (!node)
        return;
    const bool isEmpty = section.length() <= 0;
    if (!isEmpty)
        player.show(section.first, section.first);
    const double seconds = section.length() / (60 * player.speed);
    player.running = node->run({loops && !isEmpty ? Action::FOR_EVER : seconds,
                                [=, this, onEnd = std::move(onEnd)]() mutable {
                                    return std::make_unique<State::Work>(state, section, loops && !isEmpty,
                                                                         std::move(onEnd));
                                }},
                               player.actionTag);
}

ClipPlayer::ClipPlayer(Node& root, std::string_view layout)
    : ClipPlayer(root, engine().layouts.timeline(layout)) {}

ClipPlayer::ClipPlayer(Node& root, TimelinePtr timeline)
    : state(std::make_shared<State>(
          State{timeline, TimelineParts(*timeline, root), root.weak_from_this(), timeline->speed})) {}

ClipPlayer::State& ClipPlayer::get() const {
    require(state != nullptr, "This clip player has no tree yet");
    return *state;
}

void ClipPlayer::play(std::string_view clip, OnEnd onEnd) {
    start(get().section(clip), false, std::move(onEnd));
}

void ClipPlayer::loop(std::string_view clip) {
    start(get().section(clip), true, {});
}

void ClipPlayer::playFrames(int first, int last, OnEnd onEnd) {
    start(get().section(first, last), false, std::move(onEnd));
}

void ClipPlayer::showFrame(int frame) {
    stop();
    const double end = std::nextafter(get().timeline->length(), 0);
    get().show(std::min<double>(frame, end), std::min<double>(frame, end));
}

void ClipPlayer::reset() {
    stop();
    const State& player = get();
    for (size_t i = 0; i < player.timeline->channels.size(); ++i)
        player.parts.show(*player.timeline, static_cast<int>(i), player.timeline->channels[i].rest);
}

void ClipPlayer::stop() {
    get().running.stop();
}

bool ClipPlayer::isPlaying() const {
    return state && state->running.isRunning();
}

double ClipPlayer::speed() const {
    return get().speed;
}

void ClipPlayer::setSpeed(double factor) {
    require(factor > 0, "The speed of a clip must be above 0");
    get().speed = factor;
}

void ClipPlayer::setActionTag(int tag) {
    get().actionTag = tag;
}

int ClipPlayer::frames(std::string_view clip) const {
    return static_cast<int>(get().section(clip).length());
}

double ClipPlayer::seconds(std::string_view clip) const {
    return frames(clip) / (60 * get().speed);
}
