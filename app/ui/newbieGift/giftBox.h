// The box in the windows with the newcomers' gifts, and what it holds.
#pragma once

#include "app/config/awardList.h"
#include "engine/stage/node.h"

#include <string_view>
#include <vector>

// The items of the first gift, and between them the hour of unlimited energy that it also brings.
std::vector<AwardItem> shownFirstGift();

// Opens the box with the layout's clip "boxOpen", and then loops "openLoop". A player sees the box of each
// gift open once in a run of the game: `wasOpened` remembers that.
void openGiftBox(Node& window, std::string_view layout, bool& wasOpened);
