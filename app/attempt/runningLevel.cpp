/*
 * Finds the level in play by casting the current scene.
 */
#include "app/attempt/runningLevel.h"

#include "app/screens/sceneManager.h"

RunningLevel* runningLevel() {
    return dynamic_cast<RunningLevel*>(sceneManager().getCurrentScene());
}
