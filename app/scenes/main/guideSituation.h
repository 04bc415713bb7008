// Describes the home screen to the tutorial, while it shows this city.
#pragma once

#include "app/config/guideConfig.h"

GuideCondition guideSituation(int mapId);
