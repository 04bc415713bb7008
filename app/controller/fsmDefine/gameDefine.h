// How a level goes from loading to its end.
#pragma once

#include "app/controller/fsm/fsmHelper.h"

class GameScene;

const FsmDefine<GameScene>& gameDefine();
