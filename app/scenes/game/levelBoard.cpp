#include "app/scenes/game/levelBoard.h"

#include "app/game/levels/levelReader.h"
#include "app/gameMode.h"
#include "engine/engine.h"
#include "engine/files/files.h"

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

std::shared_ptr<const LevelDesign> readDesign(int designId) {
    const std::string file = gameMode().levelFolder + "/" + std::to_string(designId) + ".json";
    const auto text = engine().files.read(file);
    if (!text) {
        logLine(file + ": there is no such level");
        return nullptr;
    }
    const LevelReading reading = readLevelDesign(*text, file);
    for (const std::string& fault : reading.faults)
        logLine(fault);
    return reading.design;
}
