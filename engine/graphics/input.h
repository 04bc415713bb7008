// Reads from the window what the player and the system do, and passes it on to the game.
#pragma once

#include "base/geometry.h"

#include <cstdint>
#include <memory>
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

    // Passes on everything since the last call. Returns false once the player has closed the window.
    bool read();
    // Whether the program can't be seen, so that nothing should move.
    bool isInBackground() const { return inBackground; }
    // Waits until something happens, or for a short time.
    void wait() const;

private:
    void tell(const SDL_Event& event);
    void mouse(const SDL_Event& event);
    void finger(const SDL_Event& event);
    void key(int symbol, bool isDown);
    static void keyOfWriter(int symbol, bool isDown);
    void setInBackground(bool isInBackground);
    void feelTilt(bool isWanted); // the sensor costs energy, so it is on only while somebody listens

    const Screen& screen;
    Stage& stage;
    Touches& touches;
    Notices& notices;
    std::vector<int64_t> fingers; // the system's ids for finger 1, 2 and so on; the mouse is 0
    std::set<int> heldArrows;     // key codes
    std::shared_ptr<void> accelerometer;
    bool isTiltFelt = false;
    bool inBackground = false;
    bool isClosed = false;
};
