// What clears and bombs have in common on the screen.
#pragma once

#include "app/game/define/commands/clearCommands.h"
#include "app/game/define/gridPos.h"
#include "base/geometry.h"

#include <functional>
#include <vector>

class LevelView;

// To which sides of the first cell the other lies: 1, 0 or -1 on each axis.
Vec2 sidesFrom(GridPos from, GridPos to);

// Plays one hit on the entity, and calls back when that has been seen.
void clearEntity(LevelView& levelView, const EntityPtr& entity, std::function<void()> done);

// One hit after the other, outwards from the centre: each waits the squared distance in cells times `factor`.
// Calls back when the last one has been played. Bombs among them go off by commands of their own.
void clearInRipple(LevelView& levelView, GridPos centre, const ElementList& elements,
                   std::function<void()> done, double factor = 0.005);

void playClearColumnAnimation(LevelView& levelView, GridPos grid, ElementColor color);
void playClearRowAnimation(LevelView& levelView, GridPos grid, ElementColor color);
enum class SurroundBlast { PLAIN, LARGE };
void playClearSurroundAnimation(LevelView& levelView, GridPos grid, ElementColor color,
                                SurroundBlast size = SurroundBlast::PLAIN);

// The neighbours of a blast jerk away from it and come back, the near ones first.
void playShakenAnimation(LevelView& levelView, const std::vector<ShakenInfo>& shakenInfos, double delay,
                         Vec2 blast);
