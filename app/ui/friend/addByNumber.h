// Sends a friend request to the player with the typed number, and shows the result. Does nothing when the
// text isn't a number. The button waits for the answer.
#pragma once

#include <string>

class Control;
class Life;

void addByNumber(Life& life, Control& button, const std::string& text);
