// Loads the pictures of the next screen while the player is still on the way there. The screen then opens
// within one frame.
//
// Whoever opens the screen keeps the result until then. It fits into the callback that waits for the way's
// end:
//
//     life.delayCall(1, [map = loadMapPictures()] { sceneManager().openScene<WorldMapScene>({}); });
#pragma once

#include <functional>
#include <memory>

// For the home screen, which begins with this city.
[[nodiscard]] std::shared_ptr<void> loadHomePictures(int cityId, std::function<void()> finished = {});
// The same without the city: kept by the home screen, since the player turns from city to city there.
[[nodiscard]] std::shared_ptr<void> keepHomePictures();
[[nodiscard]] std::shared_ptr<void> loadMapPictures(std::function<void()> finished = {});
