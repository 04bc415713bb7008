// The game: one object that makes all of the game's services, as Engine makes those of the machine.
//
// `main` makes one after the engine, and a test makes its own. Nobody else needs this class: each service is
// reached through its own header, as `sound()` or `playerInfo()`. A new service is a class that derives from
// `Current`, and one line in game.cpp.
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
