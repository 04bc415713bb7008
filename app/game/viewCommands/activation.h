// How long a machine that the water sets off is busy.
#pragma once

#include "app/game/define/commands/waterCommands.h"
#include "base/geometry.h"

class BaseEntity;
class LevelView;

// Where it is seen; where it would be, when its view has gone.
Vec2 positionOf(LevelView& levelView, const BaseEntity& entity);

// Of a key to its lock.
double flightSeconds(LevelView& levelView, const BaseEntity& key, const BaseEntity& lock);

// How long a flow waits for the machine that it has reached.
double activationSeconds(LevelView& levelView, const ActivationRecord& activation);
