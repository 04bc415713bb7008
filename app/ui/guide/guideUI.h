// The tutorial. At certain moments, each screen describes its situation. The first guide in the list that
// fits, and that the player hasn't seen yet, then plays above the screen.
//
// Screens also ask whether a guide is still to come before they go on by themselves. The guides are listed in
// `config/guideConfig.json` (guideConfig.h), and played by guideLayer.h.
#pragma once

#include "app/config/guideConfig.h"

#include <functional>

// Starts the guide that fits, if there is one. `callback` is called after its last step. When no guide fits,
// it is never called; when the tutorial is switched off, it is called at once.
void checkGuide(GuideTimePoint timePoint, const GuideCondition& situation,
                const std::function<void()>& callback = {});

// Whether a guide will play in this round of a level, in this situation of the main scene, or in the window
// before this level.
bool hasGuideInGame(const GuideCondition& situation);
bool hasGuideInMainScene(const GuideCondition& situation);
bool hasGuideBeforeLevel(int levelId);

bool isGuiding();
// Removes the guide from the screen at once. Its callback isn't called.
void hideGuide();
