// The heads-up display of the main scene: what the player has, and the ways to everything else.
#pragma once

#include "app/scenes/main/mainArguments.h"
#include "engine/stage/node.h"

class MainUi final : public Node {
public:
    explicit MainUi(const PageRecord& page);
};
