/*
 * Loads a level's JSON from the folder of the current game mode and has the level reader turn it
 * into a design, logging a missing file and each fault that the reader reports.
 */
#include "app/game/readDesign.h"

#include "app/boot/gameMode.h"
#include "app/game/levels/levelReader.h"
#include "engine/engine.h"
#include "engine/files/files.h"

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
