#include "app/boot/startUp.h"
#include "app/game.h"
#include "engine/engine.h"
#include "engine/graphics/screen.h"

int main() {
    Engine engine({.screen = ScreenKind::WINDOW, .title = "Quorvella"});
    Game game;
    startUp();
    engine.run();
}
