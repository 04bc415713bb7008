#include "app/game.h"

#include "app/boot/bootloader.h"
#include "app/event/eventBus.h"
#include "app/language/languageConfig.h"
#include "app/scenes/sceneManager.h"
#include "engine/engine.h"

// In the order in which they are made; each may use those above it, and they end in the opposite order.
struct Game::Services {
    Bootloader bootloader;
    LanguageConfig languageConfig;
    EventBus eventBus;
    SceneManager sceneManager;
};

Game::Game()
    : services(std::make_unique<Services>()),
      bootloader(services->bootloader),
      languageConfig(services->languageConfig),
      eventBus(services->eventBus),
      sceneManager(services->sceneManager) {}

Game::~Game() = default;

Game& game() {
    require(Game::current() != nullptr, "No game is running");
    return *Game::current();
}
