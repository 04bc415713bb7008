// The machines that water starts: guns, cannons and keys. The rules change the board at once. The machine's
// own commands wait in a separate queue until the view's water gets there.
#pragma once

#include "app/game/define/commands/waterCommands.h"

#include <optional>

class LevelModel;

// Empty when the element isn't a machine, or is a key without a matching lock.
std::optional<ActivationRecord> activateMachine(LevelModel& model, const ElementPtr& element);
