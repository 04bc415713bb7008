// Draws a window of the game in all of its states, in both languages.
#pragma once

#include <string_view>

class ContactSheet;

// False when the window has no states to show.
bool showWindow(std::string_view modulePath, ContactSheet& sheet);

// The same for the steps of a guide of the tutorial.
bool showGuide(int number, ContactSheet& sheet);
