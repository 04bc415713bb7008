// What windows show as a player's name.
#pragma once

#include <string>
#include <string_view>

// What can be shown of the name, in one line. If that is nothing, as for somebody who has never chosen a
// name, the player is called `otherwise`, or else "Player".
std::string shownName(std::string_view nickname, const std::string& otherwise = "");
