// Loads everything that a board may show, in the same way as the game does.
#pragma once

#include "app/game/animationUtils.h"
#include "app/game/boardPreload.h"
#include "app/utils/loadResourcesAsync.h"
#include "engine/engine.h"

#include <chrono>
#include <thread>

inline void loadBoard(const LevelDesign& level) {
    LoadResourcesAsync loading;
    addBoardFiles(level, loading);
    loading.start();
    while (loading.isLoading()) {
        engine().advance(1.0 / 60);
        std::this_thread::sleep_for(std::chrono::milliseconds(1)); // other threads are loading
    }
    animationUtils().loadAnimation(level, false);
}
