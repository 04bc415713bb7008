// Plays the clips of a layout file on a tree of nodes.
//
//     ClipPlayer rudder(*view, "ui/game/infinite/freeze.csb");
//     rudder.play("freeze", [this] { showPanel(); });
//
// A player plays one clip at a time, but several players can use the same tree. The tree need not come from
// this file, since parts are found by their names. A clip is played as an action of the tree's root. So it
// only moves on the running stage, and `stopActions` stops it. Its first frame is shown at once. Destroying
// the player doesn't stop the clip.
#pragma once

#include "engine/layout/timeline.h"
#include "engine/stage/node.h"

#include <functional>
#include <memory>
#include <string_view>

class ClipPlayer {
public:
    // Called when a clip has ended. Not called when it was stopped or replaced.
    using OnEnd = std::function<void()>;
    // Stands for all clips of the file, one after another.
    static constexpr std::string_view WHOLE = "";

    // An empty player, to which another one must be assigned before it is used.
    ClipPlayer() = default;
    ClipPlayer(Node& root, std::string_view layout);
    ClipPlayer(Node& root, TimelinePtr timeline);

    // A missing clip is logged, and ends at once.
    void play(std::string_view clip = WHOLE, OnEnd onEnd = {});
    void loop(std::string_view clip = WHOLE);
    // Frames are counted through all clips of the file. Both are included.
    void playFrames(int first, int last, OnEnd onEnd = {});
    // Shows this frame, and stops.
    void showFrame(int frame);
    // Stops, and puts everything that the clips can move back to its place in the layout.
    void reset();
    void stop();
    bool isPlaying() const;

    // 1 means sixty frames a second. Also affects the clip that is playing.
    double speed() const;
    void setSpeed(double factor);
    // The tag for the actions of all clips that are started from now on.
    void setActionTag(int tag);

    int frames(std::string_view clip = WHOLE) const;
    double seconds(std::string_view clip = WHOLE) const; // at the current speed

private:
    struct State;
    struct Section;
    State& get() const;
    void start(Section section, bool loops, OnEnd onEnd);

    std::shared_ptr<State> state;
};
