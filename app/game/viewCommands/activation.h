// How long the machines are busy that the water starts.
#pragma once

#include "app/game/define/commands/waterCommands.h"
#include "base/geometry.h"

class BaseEntity;
class LevelView;

// Where the entity's view is, or where it would be if there is none any more.
Vec2 positionOf(LevelView& levelView, const BaseEntity& entity);

// The flight of a key to its lock.
double flightSeconds(LevelView& levelView, const BaseEntity& key, const BaseEntity& lock);

// How long the water waits at a machine that it has reached.
double activationSeconds(LevelView& levelView, const ActivationRecord& activation);
