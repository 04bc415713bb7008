// Named looks: what many parts have in common stands once, in ui/looks.json, and a part says `"like":
// "title"`. What the part says itself comes first. A look may hold parts, and be like one above it in the
// file.
#pragma once

#include "base/dataFile.h"

// The file itself: looks by name, as written.
SourceValue readLooks(std::string_view text, Faults& faults);

// Fills in what the parts of a layout leave to their looks.
void dress(SourceValue& part, const SourceValue& looks, Faults& faults);
