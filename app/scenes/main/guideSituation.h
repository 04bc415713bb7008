// What the home screen tells the tutorial while it shows this city.
#pragma once

#include "app/config/guideConfig.h"

GuideCondition guideSituation(int mapId);
