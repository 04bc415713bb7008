// Brings in the pictures that the game holds from the login on.
#pragma once

#include "app/screens/uiManager.h"
#include "engine/engine.h"
#include "engine/graphics/pictures.h"

#include <chrono>
#include <thread>

inline void loadCommonPictures() {
    uiManager().preload();
    const Pictures& pictures = engine().pictures;
    while (!pictures.isLoaded("ui/large/large.plist") || !pictures.isLoaded("ui/common/panelLarge.png") ||
           !pictures.isLoaded("ui/mainUi/iconAndBtns/iconAndBtns.plist")) { // the largest ones and the last
        engine().advance(1.0 / 60);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
}
