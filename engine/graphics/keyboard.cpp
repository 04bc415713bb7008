#include "engine/graphics/keyboard.h"

#include "engine/graphics/screen.h"

#include <SDL.h>

#include <utility>

// A desktop begins with text input switched on. It would then use keys for composing characters, and the game
// wouldn't get them.
Keyboard::Keyboard(const Screen& usedScreen) : screen(usedScreen) {
    if (screen.isDrawn())
        SDL_StopTextInput();
}

void Keyboard::give(Writer& newWriter, const Rect& place) {
    if (inUse == &newWriter)
        return;
    if (inUse)
        take(*inUse);
    inUse = &newWriter;
    if (!screen.isDrawn())
        return;
    const Size window = screen.windowSize();
    const double across = window.width / Screen::DESIGN.width, down = window.height / Screen::DESIGN.height;
    const SDL_Rect shown{static_cast<int>(place.x * across),
                         static_cast<int>((Screen::DESIGN.height - place.y - place.height) * down),
                         static_cast<int>(place.width * across), static_cast<int>(place.height * down)};
    SDL_SetTextInputRect(&shown);
    SDL_StartTextInput();
}

void Keyboard::take(const Writer& oldWriter) {
    if (inUse != &oldWriter)
        return;
    if (screen.isDrawn())
        SDL_StopTextInput();
    std::exchange(inUse, nullptr)->onKeysTaken();
}
