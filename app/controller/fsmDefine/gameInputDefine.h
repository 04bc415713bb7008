// What a touch means during a level.
#pragma once

#include "app/controller/fsm/fsmHelper.h"

class GameScene;

const FsmDefine<GameScene>& gameInputDefine();
