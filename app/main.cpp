// quorvella [--level] [--levels FOLDER] [--infinite] [DESIGN] [--passed LEVELS]
// The arguments are for those who make the game. The login leads to the level design with the number DESIGN,
// or to an infinite run. --level opens it at once, and --levels takes the designs from another folder.
// --passed starts as a player who has passed that many levels; he is made anew at each start, and the real
// player's progress isn't touched.
#include "app/boot/gameMode.h"
#include "app/game.h"
#include "app/preparedPlayer.h"
#include "app/scenes/login/loginLogic.h"
#include "app/startUp.h"
#include "app/ui/buy/testPayment.h"
#include "engine/engine.h"
#include "engine/files/files.h"
#include "engine/graphics/screen.h"

#include <cstdlib>
#include <filesystem>
#include <string_view>

namespace {

struct Options {
    bool startsAtOnce = false;
    int design = 0;
    bool isInfinite = false;
    std::filesystem::path levelFolder;
    int passedLevels = 0;
};

Options readOptions(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view argument = arguments[i];
        options.startsAtOnce |= argument.starts_with("--level");
        if (argument == "--levels" && i + 1 < count)
            options.levelFolder = std::filesystem::absolute(arguments[++i]);
        else if (argument == "--passed" && i + 1 < count)
            options.passedLevels = std::atoi(arguments[++i]);
        else if (argument == "--infinite")
            options.isInfinite = true;
        else if (const int design = std::atoi(arguments[i]))
            options.design = design;
    }
    return options;
}

// Lets the prepared player's files lie in a folder of their own, which is emptied first. The variable also
// holds for the game when it restarts itself.
void leaveRealPlayerAlone() {
    const Files::Path folder = Files::userFolder("quorvella-prepared");
    std::filesystem::remove_all(folder);
    ::setenv("XDG_DATA_HOME", folder.c_str(), 1);
}

} // namespace

int main(int argumentCount, char** arguments) {
    const Options options = readOptions(argumentCount, arguments);
    if (options.passedLevels > 0)
        leaveRealPlayerAlone();
    Engine engine({.screen = ScreenKind::WINDOW, .title = "Quorvella"});
    defineTestPayment(engine.phone);
    Game game;
    if (options.passedLevels > 0)
        writePreparedPlayer(options.passedLevels);
    gameMode().firstDesign = options.design;
    gameMode().firstIsInfinite = options.isInfinite;
    if (!options.levelFolder.empty())
        gameMode().levelFolder = options.levelFolder;
    guarded(startUp); // an error is logged, and the window stays open
    if (options.startsAtOnce)
        loginLogic().run(nullptr, {});
    engine.run();
}
