/*
 * Creates the view, passes it to the level controller, and keeps it in the world until the board
 * is destroyed.
 */
#include "app/scenes/game/levelBoard.h"

LevelBoard::LevelBoard(const LevelSetup& setup, LevelHud& display, Node& world)
    : design(setup.design),
      view([&] {
          auto made = std::make_shared<LevelView>();
          made->setHud(display);
          return made;
      }()),
      controler(std::make_unique<LevelControler>(setup, environment, *view)) {
    world.add(view);
}

LevelBoard::~LevelBoard() {
    view->removeFromParent();
}
