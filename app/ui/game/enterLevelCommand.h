// Opens the window before a level.
#pragma once

#include "app/scenes/game/gameArgs.h"

namespace enterLevelCommand {

// With `hideOld` the window below gives way, and closes together with the new one. A level that can't be
// played opens nothing.
void exec(const GameArgsPtr& args, bool hideOld = false);

} // namespace enterLevelCommand

// False, with a line in the log, when the level doesn't exist or its design is missing. There is no level 0:
// that is asked for once all have been passed.
bool hasDesign(int levelId);
