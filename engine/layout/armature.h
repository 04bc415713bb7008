// A figure that plays one movement or a list of them. It is a layout whose clips are the movements.
#pragma once

#include "engine/layout/clipPlayer.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

class Armature final : public Node {
public:
    // Called each time a movement has ended.
    using OnMovement = std::function<void(const std::string& movement)>;

    explicit Armature(std::string_view layout);

    // Plays one movement. It is repeated if the layout says so.
    void play(const std::string& movement, OnMovement onEnd = {});
    // Plays the movements one after another, again and again, until something else is played.
    void playList(std::vector<std::string> movements, OnMovement onEnd = {});
    // Shows the first frame, and stops.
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
