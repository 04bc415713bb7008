// The machine on which the game runs: one object that owns all services of the platform.
//
// `main` makes one, and a test makes its own. All code gets the current one with `engine()`. Each frame first
// handles what other threads have delivered and what the player did, then runs the timers and the timed
// actions, and then draws. A test steps through frames without a window and without waiting:
// `engine().advance(1.0 / 60)`.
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

// Events that concern the whole program.
struct Notices {
    Signal<> backKey; // emitted when the key is released
    Signal<> spaceKey;
    // Emitted when the phone is tilted: the direction on the screen that points down, {0, -1} when it is
    // upright.
    Signal<Vec2> tilted;
    Signal<> wentToBackground;
    Signal<> cameToForeground;
};

class Engine final : public Current<Engine> {
    struct Services; // services with large headers; include a service's own header to use it

public:
    struct Settings {
        SystemKind system = SystemKind::OTHER;
        std::unique_ptr<Clock> clock = std::make_unique<SystemClock>();
        ScreenKind screen{};          // no screen by default
        std::string title;            // of the window
        std::unique_ptr<Audio> audio; // the machine's sound card when this is null
        std::string assetFolder;      // `assets` beside the program when this is empty
        std::string writableFolder;   // the system's folder for the user's data when this is empty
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
    // Must exist longer than the stage, since its nodes use them until the end.
    const std::unique_ptr<Services> services;

public:
    Files& files;
    Store& deviceStore; // settings of the phone, which are the same for all players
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

    Timers timers; // for the whole process; scenes and nodes have their own
    Touches touches;
    Stage stage{touches};

    double frameInterval = 1.0 / 60; // seconds; may change while running

    // Runs one frame after another until the player closes the window or `quit` is called.
    void run();
    void quit() { isQuitting = true; }

    // Computes one frame that lasts for `seconds`, without drawing it.
    void advance(double seconds);

private:
    bool isQuitting = false;
};

inline Engine& engine() {
    return Engine::alive();
}
