// Makes friends with the player of a number that somebody has typed, and tells how that went. Where the text
// is no number nothing happens.
#pragma once

#include <string>

class Life;

void addByNumber(Life& life, const std::string& text);
