// Looks describe what many parts have in common. They have names, and are listed in ui/looks.json. A part
// uses one with `"like": "title"`, and can replace any of its entries. A look may contain parts, and may be
// like another one that is listed before it.
#pragma once

#include "base/dataFile.h"

// Reads the file with the looks.
SourceValue readLooks(std::string_view text, Faults& faults);

// Adds the entries of looks to all parts that use them.
void dress(SourceValue& part, const SourceValue& looks, Faults& faults);
