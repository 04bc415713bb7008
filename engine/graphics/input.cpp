#include "engine/graphics/input.h"

#include "engine/engine.h"
#include "engine/graphics/keyboard.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/recovery.h"
#include "engine/graphics/screen.h"

#include <SDL.h>

#include <algorithm>

namespace {

constexpr int MOUSE = 0;
constexpr int64_t NO_FINGER = -1;

// Converts a place in the window, from 0 to 1 with y downwards, to a point on the stage.
Vec2 toStage(double x, double y) {
    return {x * Screen::DESIGN.width, (1 - y) * Screen::DESIGN.height};
}

// A desktop can't be tilted. Instead, a held arrow key says which side is down.
struct Arrow {
    int key;
    Vec2 side;
};
constexpr Arrow ARROWS[] = {
    {SDLK_LEFT, {-1, 0}}, {SDLK_RIGHT, {1, 0}}, {SDLK_UP, {0, 1}}, {SDLK_DOWN, {0, -1}}};

Vec2 downOf(const std::set<int>& held) {
    Vec2 down;
    for (const auto& [key, side] : ARROWS)
        if (held.contains(key))
            down += side;
    return down.length() > 0 ? down * (1 / down.length()) : Vec2{0, -1};
}

// Reports its samples as events until it is destroyed. Null when there is none.
std::shared_ptr<void> openAccelerometer() {
    if (SDL_InitSubSystem(SDL_INIT_SENSOR) != 0)
        return nullptr;
    const std::shared_ptr<void> subsystem(nullptr, [](void*) { SDL_QuitSubSystem(SDL_INIT_SENSOR); });
    for (int i = 0; i < SDL_NumSensors(); ++i)
        if (SDL_SensorGetDeviceType(i) == SDL_SENSOR_ACCEL)
            if (SDL_Sensor* const opened = SDL_SensorOpen(i))
                return {opened, [opened, subsystem](void*) { SDL_SensorClose(opened); }};
    return nullptr;
}

} // namespace

bool Input::read() {
    if (!screen.isDrawn())
        return true;
    feelTilt(notices.tilted.isHeard() && !inBackground);
    // A phone closes its keyboard by itself when the player presses the back key.
    if (const Writer* const writer = keyboard().writer(); writer && !SDL_IsTextInputActive())
        keyboard().take(*writer);
    SDL_Event event;
    while (SDL_PollEvent(&event))
        tell(event);
    return !isClosed;
}

void Input::wait() const {
    SDL_WaitEventTimeout(nullptr, 100);
}

void Input::tell(const SDL_Event& event) {
    switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
    case SDL_MOUSEMOTION:
        mouse(event);
        break;
    case SDL_FINGERDOWN:
    case SDL_FINGERUP:
    case SDL_FINGERMOTION:
        finger(event);
        break;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        key(event.key.keysym.sym, event.type == SDL_KEYDOWN);
        break;
    case SDL_TEXTINPUT:
        if (Writer* const writer = keyboard().writer())
            writer->write(event.text.text);
        break;
    case SDL_TEXTEDITING:
        if (Writer* const writer = keyboard().writer())
            writer->compose(event.edit.text);
        break;
    case SDL_APP_WILLENTERBACKGROUND:
        setInBackground(true);
        break;
    case SDL_APP_DIDENTERFOREGROUND:
        setInBackground(false);
        break;
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED)
            setInBackground(true);
        else if (event.window.event == SDL_WINDOWEVENT_RESTORED)
            setInBackground(false);
        break;
    case SDL_SENSORUPDATE:
        // At rest, the sensor feels a push upwards, against gravity.
        notices.tilted(Vec2{event.sensor.data[0], event.sensor.data[1]} * (-1 / SDL_STANDARD_GRAVITY));
        break;
    case SDL_RENDER_DEVICE_RESET:
        recovery().begin();
        break;
    case SDL_APP_LOWMEMORY:
        engine().pictures.releaseUnused();
        break;
    case SDL_QUIT:
        isClosed = true;
        break;
    default:
        break;
    }
}

void Input::feelTilt(bool isWanted) {
    if (isWanted != isTiltFelt)
        accelerometer = isWanted ? openAccelerometer() : nullptr;
    isTiltFelt = isWanted;
}

void Input::mouse(const SDL_Event& event) {
    const Size window = screen.windowSize();
    const bool isMotion = event.type == SDL_MOUSEMOTION;
    if (!isMotion && event.button.button != SDL_BUTTON_LEFT)
        return;
    const Vec2 position = isMotion ? toStage(event.motion.x / window.width, event.motion.y / window.height)
                                   : toStage(event.button.x / window.width, event.button.y / window.height);
    if (isMotion)
        touches.move(MOUSE, position);
    else if (event.type == SDL_MOUSEBUTTONUP)
        touches.end(MOUSE, position);
    else if (stage.running())
        touches.begin(*stage.running(), MOUSE, position);
}

void Input::finger(const SDL_Event& event) {
    const Vec2 position = toStage(event.tfinger.x, event.tfinger.y);
    const bool isDown = event.type == SDL_FINGERDOWN;
    auto known = std::find(fingers.begin(), fingers.end(), isDown ? NO_FINGER : event.tfinger.fingerId);
    if (known == fingers.end()) {
        if (!isDown)
            return;
        known = fingers.insert(fingers.end(), NO_FINGER);
    }
    const int number = static_cast<int>(known - fingers.begin()) + 1;
    if (event.type == SDL_FINGERMOTION) {
        touches.move(number, position);
    } else if (isDown) {
        *known = event.tfinger.fingerId;
        if (stage.running())
            touches.begin(*stage.running(), number, position);
    } else {
        *known = NO_FINGER;
        touches.end(number, position);
    }
}

void Input::key(int symbol, bool isDown) {
    const bool isHeldArrow = heldArrows.contains(symbol); // pressed before the player began to write
    if (keyboard().writer() && !isHeldArrow)
        keyOfWriter(symbol, isDown);
    else if (std::ranges::find(ARROWS, symbol, &Arrow::key) != std::end(ARROWS)) {
        const bool isChanged = isDown ? heldArrows.insert(symbol).second : heldArrows.erase(symbol) > 0;
        if (isChanged)
            notices.tilted(downOf(heldArrows));
    } else if (isDown) {
        return;
    } else if (symbol == SDLK_AC_BACK || symbol == SDLK_ESCAPE) {
        notices.backKey();
    } else if (symbol == SDLK_SPACE) {
        notices.spaceKey();
    }
}

void Input::keyOfWriter(int symbol, bool isDown) {
    Writer& writer = *keyboard().writer();
    if (writer.isComposing())
        return; // the key belongs to the character that is being composed
    if (symbol == SDLK_BACKSPACE && isDown)
        writer.erase();
    const bool isDone = isDown ? symbol == SDLK_RETURN || symbol == SDLK_KP_ENTER
                               : symbol == SDLK_AC_BACK || symbol == SDLK_ESCAPE;
    if (isDone)
        keyboard().take(writer);
}

void Input::setInBackground(bool isInBackground) {
    if (inBackground == isInBackground)
        return;
    inBackground = isInBackground;
    if (inBackground) {
        touches.cancelAll();
        notices.wentToBackground();
    } else {
        notices.cameToForeground();
    }
}
