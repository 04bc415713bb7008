// How a level goes from loading to its end.
#pragma once

#include "app/scenes/game/states/fsmHelper.h"

class GameScene;

const FsmDefine<GameScene>& gameDefine();
