// How windows appear and disappear.
//
// Most pop up from the middle of the screen and vanish at once: their layout has a part "panel" for that.
// With DROP, the panel falls in from above and jumps out again. Others have clips "fadeIn" and "fadeOut" in
// their layout.
#pragma once

#include "engine/stage/node.h"

#include <functional>
#include <string_view>

enum class Transition { POP, DROP, CLIPS, VICTORY };

// Shows a window that is already on the stage. `onEnd` is called once it has appeared.
void enterWindow(Node& view, Transition transition, std::string_view layout, std::function<void()> onEnd);
void leaveWindow(Node& view, Transition transition, std::string_view layout, std::function<void()> onEnd);
