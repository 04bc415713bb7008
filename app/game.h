// The game: one object that makes every service of its own, as Engine makes those of the machine.
//
// `main` makes one after the engine, a test makes its own. Nobody else needs it: each service is current
// while it lives, and is reached through its own header, as `sound()` or `playerInfo()`. A new one is a class
// that derives from `Current`, and one line in game.cpp.
#pragma once

#include <memory>

class Game final {
public:
    Game();
    ~Game();

private:
    struct Services;
    std::unique_ptr<Services> services;
};
