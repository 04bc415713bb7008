// Plays the clips of a layout file on a tree.
//
//     ClipPlayer rudder(*view, "ui/game/infinite/freeze.csb");
//     rudder.play("freeze", [this] { showPanel(); });
//
// A player plays one clip at a time; several players may work on one tree. The tree need not come from that
// file: parts are found by their names. A clip that plays is an action of the tree's root, so it moves only
// on the running stage, and `stopActions` stops it. Its first frame shows at once. Letting go of a player
// doesn't stop its clip.
#pragma once

#include "engine/layout/timeline.h"
#include "engine/stage/node.h"

#include <functional>
#include <memory>
#include <string_view>

class ClipPlayer {
public:
    // Called when a clip has played to its end. Stopped or replaced before, it never calls.
    using OnEnd = std::function<void()>;
    // All clips of the file, one behind the other.
    static constexpr std::string_view WHOLE = "";

    // Can be assigned to, and nothing else.
    ClipPlayer() = default;
    ClipPlayer(Node& root, std::string_view layout);
    ClipPlayer(Node& root, TimelinePtr timeline);

    // A clip that is missing is logged and ends at once.
    void play(std::string_view clip = WHOLE, OnEnd onEnd = {});
    void loop(std::string_view clip = WHOLE);
    // Both frames are included, and count through all clips of the file.
    void playFrames(int first, int last, OnEnd onEnd = {});
    // Goes to the frame and stops there.
    void showFrame(int frame);
    // Stops, and puts all that the clips move back to where the layout has it.
    void reset();
    void stop();
    bool isPlaying() const;

    // 1 is sixty frames a second. Holds for what plays, too.
    double speed() const;
    void setSpeed(double factor);
    // Clips that start from now on carry the tag as actions.
    void setActionTag(int tag);

    int frames(std::string_view clip = WHOLE) const;
    double seconds(std::string_view clip = WHOLE) const; // at the speed of now

private:
    struct State;
    struct Section;
    State& get() const;
    void start(Section section, bool loops, OnEnd onEnd);

    std::shared_ptr<State> state;
};
