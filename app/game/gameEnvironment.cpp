/*
 * Passes the rules' requests for random numbers, time, frame steps and logging on to the engine,
 * and the cdkey question to the player's data.
 */
#include "app/game/gameEnvironment.h"

#include "app/models/account/playerInfo.h"
#include "engine/engine.h"

int GameEnvironment::random(int low, int high) {
    return engine().random.integer(low, high);
}

void GameEnvironment::reseed() {
    engine().random.reseed(static_cast<uint64_t>(engine().clock->seconds()));
}

double GameEnvironment::processorTime() {
    return engine().clock->processor();
}

void GameEnvironment::everyFrame(std::function<bool(double)> step) {
    // The handle exists before the timer does, so that the callback can stop its own timer once
    // `step` returns false.
    const auto timer = std::make_shared<Timer>();
    *timer = level.every(0, [timer, step = std::move(step)](double seconds) {
        if (!step(seconds))
            timer->stop();
    });
}

void GameEnvironment::setFrameInterval(double seconds) {
    engine().frameInterval = seconds;
}

void GameEnvironment::log(const std::string& line) {
    logLine(line);
}

bool GameEnvironment::isUsedCdkey(int cdkey) {
    return playerInfo().isUsedCdkeys(cdkey);
}
