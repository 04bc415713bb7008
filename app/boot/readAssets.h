// For whatever keeps texts or tables of the assets in memory. It stands apart from the bootloader, since half
// of the game includes it.
#pragma once

#include "engine/core/signal.h"

#include <functional>

// Calls `read` now, and again when the game goes on with the assets of an update, without a new start.
Connection readAssets(std::function<void()> read);
