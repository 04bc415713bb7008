// How commands play when nobody draws them: at once, but with the view's side of the bargain kept. Each hit's
// status is taken, the queues of machines open, and bombs go off that wait for an effect.
#pragma once

#include "app/game/define/commands/viewCommand.h"

class BaseEntity;

void addInstantPlayers(CommandPlayers& players, CommandStage& stage);

// A hit on an entity that has no view.
void playInstantClear(BaseEntity& entity);
