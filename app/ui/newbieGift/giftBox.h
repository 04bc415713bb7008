// The box in the windows with the newcomers' gifts.
#pragma once

#include "engine/stage/node.h"

#include <string_view>

// Opens the box with the layout's clip "boxOpen", and then loops "openLoop". A player sees the box of each
// gift open once in a run of the game: `wasOpened` remembers that.
void openGiftBox(Node& window, std::string_view layout, bool& wasOpened);
