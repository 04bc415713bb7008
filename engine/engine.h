// The machine that the game runs on: one object that owns every service of the platform.
//
// `main` makes one, a test makes its own; code reaches the one that is alive as `engine()`. One frame takes
// what other threads have delivered and the player's input, then the timers, then the timed actions, then
// draws. A test steps frames by hand, without a window and without waiting: `engine().advance(1.0 / 60)`.
#pragma once

#include "base/current.h"
#include "base/errors.h"
#include "base/log.h"
#include "base/random.h"
#include "engine/core/clock.h"
#include "engine/core/frame.h"
#include "engine/core/mainQueue.h"
#include "engine/core/signal.h"
#include "engine/core/timers.h"
#include "engine/sound/audio.h"
#include "engine/stage/scene.h"
#include "engine/stage/touch.h"

#include <memory>
#include <string>

class Files;
class Fonts;
class FrameAnimations;
class Http;
class Layouts;
class Loader;
class Phone;
class Pictures;
class Screen;
class Sockets;
class Store;
enum class ScreenKind; // none, hidden or a window

enum class SystemKind { ANDROID, IOS, WINDOWS, OTHER };

// What the player or the system does to the whole program.
struct Notices {
    Signal<> backKey; // on release
    Signal<> spaceKey;
    // The phone is held another way: where down is on the screen, {0, -1} when it stands upright.
    Signal<Vec2> tilted;
    Signal<> wentToBackground;
    Signal<> cameToForeground;
};

class Engine final : public Current<Engine> {
    struct Services; // those with large headers; include a service's own header to use it

public:
    struct Settings {
        SystemKind system = SystemKind::OTHER;
        std::unique_ptr<Clock> clock = std::make_unique<SystemClock>();
        ScreenKind screen{};          // none, unless told otherwise
        std::string title;            // of the window
        std::unique_ptr<Audio> audio; // nothing: the machine's sound card
        std::string assetFolder;      // empty: `assets` beside the program
        std::string writableFolder;   // empty: where the system keeps the user's data
    };

    explicit Engine(Settings settings);
    ~Engine();

    const SystemKind system;
    Log log;
    Errors errors;
    Frame frame;
    const std::unique_ptr<Clock> clock;
    Random random;
    MainQueue mainQueue;
    Notices notices;

private:
    const std::unique_ptr<Services> services; // outlive the stage, whose nodes use them to the end

public:
    Files& files;
    Store& deviceStore; // what belongs to the phone, whoever plays on it
    Phone& phone;
    Screen& screen;
    Pictures& pictures;
    Fonts& fonts;
    FrameAnimations& frameAnimations;
    Loader& loader;
    Layouts& layouts;
    Http& http;
    Sockets& sockets;
    Audio& audio;

    Timers timers; // of the process; scenes and nodes have their own
    Touches touches;
    Stage stage{touches};

    double frameInterval = 1.0 / 60; // seconds; may change while running

    // Shows frame after frame, until the player closes the window or something calls `quit`.
    void run();
    void quit() { isQuitting = true; }

    // Works out one frame in which `seconds` pass, without drawing it.
    void advance(double seconds);

private:
    bool isQuitting = false;
};

inline Engine& engine() {
    return Engine::alive();
}
