// The text form of a player's settings and cities:
//
//     doload{
//       ["isFirstPlay_0"] = false,
//       ["1007"] = 3,
//     }
//
// It is read as data and never run. The last entry is a checksum of the text before it, so that a changed
// digit doesn't pass for a number; a text that somebody wrote by hand needs none.
#pragma once

#include "engine/files/json.h"

#include <optional>
#include <string>
#include <string_view>

// A table with numbered entries names them without quotes: [1] = … Both forms of a key are the same to the
// reader.
enum class TableKeys { TEXTS, NUMBERS_BARE };

// Takes objects of truths, numbers, texts and further objects; anything else is a broken promise in the code.
std::string writeTable(const Json& table, TableKeys keys = TableKeys::TEXTS);

// Nothing for a text that breaks the form anywhere.
std::optional<Json> readTable(std::string_view text);
