// Lets energy, or bottles of it, fly into the button that starts a level.
#pragma once

#include "app/ui/levelEntrance.h"
#include "engine/stage/node.h"

#include <functional>

// `button` is a place in the panel. When the panel is removed meanwhile, `onLanded` isn't called.
void flyIntoButton(Node& panel, Vec2 button, const StrengthBottles& bottles, std::function<void()> onLanded);
