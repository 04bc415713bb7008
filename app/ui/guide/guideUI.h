// The tutorial. Screens announce fixed moments with their situation; the first guide of the list that fits
// and that the player hasn't seen yet then plays over the screen.
//
// Screens also ask whether a guide is still to come before they go on by themselves. The list stands in
// `config/guideConfig.json` (guideConfig.h); how its steps play is told in guideLayer.h.
#pragma once

#include "app/config/guideConfig.h"

#include <functional>

// Starts the guide that fits, if any. `callback` follows its last step; without a guide it is never called,
// and with the tutorial turned off it is called at once.
void checkGuide(GuideTimePoint timePoint, const GuideCondition& situation,
                const std::function<void()>& callback = {});

// Whether a guide waits for this round, or for the main scene in this situation.
bool hasGuideInGame(const GuideCondition& situation);
bool hasGuideInMainScene(const GuideCondition& situation);

bool isGuiding();
// Takes a guide off the screen at once; its callback is never called.
void hideGuide();
