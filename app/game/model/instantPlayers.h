// Plays commands at once, without drawing anything. It still does everything that the rules expect from a
// view: it takes the status after each hit, opens the queues of machines, and lets bombs go off that wait for
// an effect.
#pragma once

#include "app/game/define/commands/viewCommand.h"

class BaseEntity;

void addInstantPlayers(CommandPlayers& players, CommandStage& stage);

// Plays a hit on an entity without a view.
void playInstantClear(BaseEntity& entity);
