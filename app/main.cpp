// quorvella [--level] [--levels FOLDER] [DESIGN]
// For those who make the game. The login leads to the level design of that number, where nothing is recorded;
// --level goes there at once, and --levels does so with designs of their own.
#include "app/boot/startUp.h"
#include "app/game.h"
#include "app/gameMode.h"
#include "app/scenes/login/loginLogic.h"
#include "engine/engine.h"
#include "engine/graphics/screen.h"

#include <cstdlib>
#include <filesystem>
#include <string_view>

int main(int argumentCount, char** arguments) {
    Engine engine({.screen = ScreenKind::WINDOW, .title = "Quorvella"});
    Game game;
    guarded(startUp); // what fails there is told, and the window stays
    bool isAtOnce = false;
    for (int i = 1; i < argumentCount; ++i) {
        const std::string_view argument = arguments[i];
        isAtOnce |= argument.starts_with("--level");
        if (argument == "--levels" && i + 1 < argumentCount)
            gameMode().levelFolder = std::filesystem::absolute(arguments[++i]);
        else if (const int design = std::atoi(arguments[i]))
            gameMode().firstDesign = design;
    }
    if (isAtOnce)
        loginLogic().run(nullptr, {});
    engine.run();
}
