// Energy, or the bottles that stand for it, flies into the button that starts a level and bursts there.
#pragma once

#include "app/ui/levelEntrance.h"
#include "engine/stage/node.h"

#include <functional>

// `button` is the place in the panel. It ends with the panel, and then never calls back.
void flyIntoButton(Node& panel, Vec2 button, const StrengthBottles& bottles, std::function<void()> onLanded);
