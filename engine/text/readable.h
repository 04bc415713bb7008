// What can be shown of a text that somebody wrote on another phone: a name, or a letter.
//
// What the game's font doesn't have is left out, such as emoji and Arabic. So are invisible signs, and the
// blank that would then stand beside another one. A letter that was written as several characters, as some
// phones do with é or 한, becomes one.
#pragma once

#include <string>
#include <string_view>

std::string readable(std::string_view text);

// The same in one line: line breaks become blanks. No blank stands at an end or beside another one.
std::string readableLine(std::string_view text);
