// Shows the dialogues of the player's friends above the current scene, each one only once.
#pragma once

#include "app/config/plotsConfig.h"

#include <functional>

namespace plotsUI {

// Shows the dialogue that is due at this moment. The callback gets true when the player has read the last
// line. When no dialogue is due, it gets false at once.
void check(PlotTime time, std::function<void(bool isShown)> callback = {});
// Does the same for a dialogue that nobody may miss, whatever the moment. It counts as shown only when the
// player has read the last line.
void checkMissed(std::function<void(bool isShown)> callback);

// Whether a dialogue is due after a login.
bool hasPlotInLogin();
// Whether a dialogue is on the screen.
bool isShowing();

} // namespace plotsUI
