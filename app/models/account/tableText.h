// The text format of the files with a player's settings and cities:
//
//     doload{
//       ["isFirstPlay_0"] = false,
//       ["1007"] = 3,
//     }
//
// The text is only read as data, never executed. The last entry is a checksum of everything before it, so
// that a damaged digit isn't taken for a number. A text written by hand may leave it out.
#pragma once

#include "engine/files/json.h"

#include <optional>
#include <string>
#include <string_view>

// NUMBERS_BARE writes keys that are numbers without quotes: [1] = … The reader accepts both.
enum class TableKeys { TEXTS, NUMBERS_BARE };

// The table may hold truth values, numbers, texts and further tables. Anything else throws.
std::string writeTable(const Json& table, TableKeys keys = TableKeys::TEXTS);

// Empty when anything in the text breaks the format.
std::optional<Json> readTable(std::string_view text);
