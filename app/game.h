// The game: one object that owns every service of its own, as Engine owns those of the machine.
//
// `main` makes one after the engine, a test makes its own; code reaches the one that is alive as `game()`.
// Logging out or restarting is a destructor. A service is a class with a header of its own; this one only
// names them, so that it can be included everywhere.
#pragma once

#include "engine/core/current.h"

#include <memory>

class Bootloader;
class EventBus;
class LanguageConfig;
class SceneManager;

class Game final : public Current<Game> {
    struct Services;
    std::unique_ptr<Services> services; // made first: the references below point into it

public:
    Game();
    ~Game();

    Bootloader& bootloader;
    LanguageConfig& languageConfig;
    EventBus& eventBus;
    SceneManager& sceneManager;
};

Game& game();
