// What the water sets off: guns, cannons, and keys. The board changes at once; the machine's own commands
// wait in a queue of theirs until the view's water gets there.
#pragma once

#include "app/game/define/commands/waterCommands.h"

#include <optional>

class LevelModel;

// Nothing when the element is no machine, or a key that no lock waits for.
std::optional<ActivationRecord> activateMachine(LevelModel& model, const ElementPtr& element);
