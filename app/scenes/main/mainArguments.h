// What the main scene is opened with, and what its city pages and its heads-up display learn from that.
#pragma once

#include "app/attempt/gameArgs.h"
#include "app/screens/sceneBase.h"

enum class MainCommand { NONE, LOGIN, EXIT_GAME, WORLD_MAP };

struct MainArguments : SceneArguments {
    MainCommand cmd = MainCommand::NONE; // where the player comes from
    GameArgsPtr gameArgs;                // of the level that has ended, with EXIT_GAME
    int specifiedMapId = 0;              // the city to show; 0 leaves it to the scene
    bool isShowForwardAnimation = false; // the player has just moved to that city
};

struct PageRecord {
    bool isFirstPassLevel = false;   // a normal level has just been won for the first time
    int specifiedMapId = 1;          // the city to show
    int specifiedLevelId = 0;        // the normal level just played, or 0
    std::optional<int> oldCityStars; // that city's stars before those that the level has just brought
    int maxPlayableMapId = 1;        // the last one that the player has entered
};
