// What a touch means during a level.
#pragma once

#include "app/scenes/game/states/fsmHelper.h"

class GameScene;

const FsmDefine<GameScene>& gameInputDefine();
