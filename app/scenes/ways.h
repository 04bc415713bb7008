// How windows reach the scenes that they lead to.
#pragma once

#include "app/screens/sceneManager.h"

SceneManager::Ways waysToScenes();
