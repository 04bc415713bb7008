// A figure that plays movements, one or a list of them: a layout whose clips are the movements.
#pragma once

#include "engine/layout/clipPlayer.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

class Armature final : public Node {
public:
    // Called each time when a movement has played to its end.
    using OnMovement = std::function<void(const std::string& movement)>;

    explicit Armature(std::string_view layout);

    // Plays one movement, which loops when the layout says so.
    void play(const std::string& movement, OnMovement onEnd = {});
    // Plays the movements one after another, and then again from the first, until something else is played.
    void playList(std::vector<std::string> movements, OnMovement onEnd = {});
    // Goes to the first frame and stands still.
    void reset();

private:
    void playNext();

    NodePtr body;
    TimelinePtr timeline;
    ClipPlayer player;
    std::vector<std::string> list;
    size_t next = 0;
    bool repeats = false;
    OnMovement notice;
};
