// Texts are stored as UTF-8, but drawn character by character.
#pragma once

#include <string>
#include <string_view>

// The characters of a text. Invalid UTF-8, such as a character that was cut, is left out. So are control
// characters, except for line breaks. Old phones write rare characters as two halves, which are put together.
std::u32string charactersOf(std::string_view text);

std::string textOf(std::u32string_view characters);
