// Draws screens of the game.
#pragma once

#include <string_view>

class ContactSheet;

// Draws a window in all of its states and in both languages. Returns false when no states are defined for it.
bool showWindow(std::string_view modulePath, ContactSheet& sheet);

// Draws the steps of a guide in the same way.
bool showGuide(int number, ContactSheet& sheet);

// Draws all cities side by side. Each building has reached this stage, or its last one.
void showCities(int stage, ContactSheet& sheet);
