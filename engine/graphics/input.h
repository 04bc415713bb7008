// What the player and the system do, read from the window and told to the game.
#pragma once

#include "base/geometry.h"

#include <cstdint>
#include <set>
#include <vector>

struct Notices;
class Screen;
class Stage;
class Touches;
union SDL_Event;

class Input {
public:
    Input(const Screen& inputScreen, Stage& inputStage, Touches& inputTouches, Notices& inputNotices)
        : screen(inputScreen),
          stage(inputStage),
          touches(inputTouches),
          notices(inputNotices) {}

    // Tells what has come in since the last time. Answers false once the player closes the window.
    bool read();
    // The program is out of sight, and nothing should move.
    bool isInBackground() const { return inBackground; }
    // Rests until something comes in, or for a little while.
    void wait() const;

private:
    void tell(const SDL_Event& event);
    void mouse(const SDL_Event& event);
    void finger(const SDL_Event& event);
    void key(int symbol, bool isDown);
    static void keyOfWriter(int symbol, bool isDown);
    void setInBackground(bool isInBackground);

    const Screen& screen;
    Stage& stage;
    Touches& touches;
    Notices& notices;
    std::vector<int64_t> fingers; // which of the system's fingers is finger 1, 2, ...; the mouse is 0
    std::set<int> heldArrows;     // keys
    bool inBackground = false;
    bool isClosed = false;
};
