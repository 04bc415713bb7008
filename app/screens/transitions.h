// How windows come in and go.
//
// Most pop up from the middle of the screen and vanish at once: their layout has a part "panel" for that.
// Some have ways of their own, which are the clips "fadeIn" and "fadeOut" of their layout.
#pragma once

#include "engine/stage/node.h"

#include <functional>
#include <string_view>

enum class Transition { POP, CLIPS, VICTORY };

// The window is on the stage. `onEnd` is called when it has come in.
void enterWindow(Node& view, Transition transition, std::string_view layout, std::function<void()> onEnd);
void leaveWindow(Node& view, Transition transition, std::string_view layout, std::function<void()> onEnd);
