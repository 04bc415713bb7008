// Reads the clips of a layout file.
#pragma once

#include "engine/layout/timeline.h"

class Faults;
struct LayoutPart;
struct SourceValue;

Timeline readClips(const SourceValue& clips, const LayoutPart& root, Faults& faults);
