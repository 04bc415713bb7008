// quorvella [--level] [NUMBER]
// The number is the level that the login leads to; --level goes there at once, for those who make the game.
#include "app/boot/startUp.h"
#include "app/game.h"
#include "app/gameMode.h"
#include "app/scenes/login/loginLogic.h"
#include "engine/engine.h"
#include "engine/graphics/screen.h"

#include <cstdlib>
#include <string_view>

int main(int argumentCount, char** arguments) {
    Engine engine({.screen = ScreenKind::WINDOW, .title = "Quorvella"});
    Game game;
    guarded(startUp); // what fails there is told, and the window stays
    for (int i = 1; i < argumentCount; ++i)
        if (arguments[i] == std::string_view("--level"))
            loginLogic().run(nullptr, {});
        else if (const int level = std::atoi(arguments[i]))
            gameMode().firstLevel = level;
    engine.run();
}
