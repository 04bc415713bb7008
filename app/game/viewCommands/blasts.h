// Shared by the animations of clears and bombs.
#pragma once

#include "app/game/define/commands/clearCommands.h"
#include "app/game/define/gridPos.h"
#include "base/geometry.h"

#include <functional>
#include <vector>

class LevelView;

// On which side of the first cell the other one is: 1, 0 or -1 on each axis.
Vec2 sidesFrom(GridPos from, GridPos to);

// Plays one hit on the entity, and then calls back.
void clearEntity(LevelView& levelView, const EntityPtr& entity, std::function<void()> done);

// Plays the hits one after another, from the centre outwards. Each one waits for the squared distance in
// cells times `factor` seconds. Calls back after the last one. Bombs among the elements have their own
// commands.
void clearInRipple(LevelView& levelView, GridPos centre, const ElementList& elements,
                   std::function<void()> done, double factor = 0.005);

void playClearColumnAnimation(LevelView& levelView, GridPos grid, ElementColor color);
void playClearRowAnimation(LevelView& levelView, GridPos grid, ElementColor color);
enum class SurroundBlast { PLAIN, LARGE };
void playClearSurroundAnimation(LevelView& levelView, GridPos grid, ElementColor color,
                                SurroundBlast size = SurroundBlast::PLAIN);

// Elements beside the blast jump away from it and come back. The nearest ones begin.
void playShakenAnimation(LevelView& levelView, const std::vector<ShakenInfo>& shakenInfos, double delay,
                         Vec2 blast);
