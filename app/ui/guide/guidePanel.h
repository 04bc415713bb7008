// Makes the panel of a guide's step: its layout, with speech bubbles and the friends who speak.
#pragma once

#include "app/config/guideConfig.h"
#include "engine/stage/node.h"

class LoadResourcesAsync;

// The layout may contain the parts "guideUi_1" and "guideUi_2". These are speech bubbles, and play the clips
// of the layouts with those names in ui/guide. The fox is put into a bubble's part "npc", and his friend into
// a part "img".
NodePtr makeGuidePanel(const PanelSpec& spec);

// Adds the pictures for guide panels to those that a screen loads.
void addGuideFiles(LoadResourcesAsync& loading);
