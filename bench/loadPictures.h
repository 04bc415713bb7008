// Brings in the pictures that the game holds from the login on.
#pragma once

#include "app/screens/uiManager.h"
#include "engine/engine.h"

#include <chrono>
#include <thread>

inline void loadCommonPictures() {
    bool isLoaded = false;
    uiManager().preload([&] { isLoaded = true; });
    while (!isLoaded) {
        engine().advance(1.0 / 60);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
}
