// Texts are kept in UTF-8 and drawn character by character.
#pragma once

#include <string>
#include <string_view>

// The characters of a text. What is no proper UTF-8, such as a character that was cut in two, is
// left out, and so are control characters other than the end of a line.
std::u32string charactersOf(std::string_view text);
