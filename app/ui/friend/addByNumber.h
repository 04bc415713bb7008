// Sends a friend request to the player with the typed number, and shows the result. Does nothing when the
// text isn't a number.
#pragma once

#include <string>

class Life;

void addByNumber(Life& life, const std::string& text);
