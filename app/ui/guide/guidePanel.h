// The panel of a guide's step: its layout, with what moves in it and who speaks.
#pragma once

#include "app/config/guideConfig.h"
#include "engine/stage/node.h"

class LoadResourcesAsync;

// The layout may hold speech bubbles, "guideUi_1" and "guideUi_2", which play the clips of the layouts of
// those names in ui/guide. A bubble's part "npc" gets the fox, that of a part "img" his friend.
NodePtr makeGuidePanel(const PanelSpec& spec);

// What panels are drawn with, for a screen that loads before its guide comes.
void addGuideFiles(LoadResourcesAsync& loading);
