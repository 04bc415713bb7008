// Draws screens of the game.
#pragma once

#include <string_view>

class ContactSheet;

// A window in all of its states, in both languages. False when it has no states to show.
bool showWindow(std::string_view modulePath, ContactSheet& sheet);

// The same for the steps of a guide of the tutorial.
bool showGuide(int number, ContactSheet& sheet);

// All cities of the journey side by side, each building as far as this stage, or its last one.
void showCities(int stage, ContactSheet& sheet);
