// The arguments of the main scene, and what its city pages and its display get from them.
#pragma once

#include "app/attempt/gameArgs.h"
#include "app/screens/sceneBase.h"

enum class MainCommand { NONE, LOGIN, EXIT_GAME, WORLD_MAP };

struct MainArguments : SceneArguments {
    MainCommand cmd = MainCommand::NONE; // where the player comes from
    GameArgsPtr gameArgs;                // the level that has ended; only with EXIT_GAME
    int specifiedMapId = 0;              // the city to show; with 0 the scene chooses
    bool isShowForwardAnimation = false; // the player has just moved on to this city
};

struct PageRecord {
    bool isFirstPassLevel = false; // a normal level has just been won for the first time
    int specifiedMapId = 1;        // the city to show
    int specifiedLevelId = 0;      // the normal level just played, or 0
    int newStars = 0;              // just won in that level, and still to fly into the jar
    int maxPlayableMapId = 1;      // the last city that the player has entered
};
