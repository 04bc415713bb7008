// Takes the phone from the restless hand, and wants to get home: to the cities, and to a level button that
// answers. He does one thing after the other that the screen offers, X, "OK" or the back key, and sees what
// comes of it. A window that he can't leave is the report of a player who is stuck. So is a question that
// vanishes before he has answered it.
#pragma once

#include "engine/stage/node.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class CalmPlayer {
public:
    static constexpr std::string_view NAME = "A calm player"; // begins each line that he logs

    // `passFrame` runs one frame of so many seconds.
    explicit CalmPlayer(std::function<void(double seconds)> passFrame) : frame(std::move(passFrame)) {}

    // Returns what has kept him from it; empty when he is at home.
    std::string goHome();

private:
    struct Window {
        std::string name;
        std::weak_ptr<const Node> view;
        double since = 0;        // when he first wanted to leave it
        int deeds = 0;           // what he has done for that
        bool isAnswered = false; // he has touched it, or somebody before him
    };

    void wait(double seconds);
    void look();
    Window* findTop(); // null when no window is open
    void leave();
    void openLevel();

    const std::function<void(double)> frame;
    std::vector<Window> windows; // all that he has seen on his way
    // What lay on the screen when he took the phone. A window among it may come to light for a moment while
    // the level ends, and asks him nothing.
    std::vector<std::weak_ptr<const Node>> foundOpen;
    double now = 0, lastWindow = 0; // seconds on his way
    int deedsInScene = 0;
    std::string trouble;
};
