// Shows the dialogues of the player's friends above the current scene. Each is shown once.
#pragma once

#include "app/config/plotsConfig.h"

#include <functional>

namespace plotsUI {

// Shows the dialogue that is due at this time, if any. The callback hears false at once when there is none,
// and true when the player has read the last line.
void check(PlotTime time, std::function<void(bool isShown)> callback = {});

// Whether one is due after a login.
bool hasPlotInLogin();
// Whether one is on the screen.
bool isShowing();

} // namespace plotsUI
