// The cities side by side, a page for each that is open.
#pragma once

#include "app/scenes/main/mainArguments.h"
#include "engine/stage/node.h"

class CityLayer final : public Node {
public:
    explicit CityLayer(const PageRecord& page);
};
