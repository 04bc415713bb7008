// Sets how windows can open the scenes above them.
#pragma once

#include "app/screens/sceneManager.h"

SceneManager::Ways waysToScenes();
