#pragma once

#include "art/kit/canvas.h"

// Plants for the streets and gardens of the cities. Each stands on (0, 0), and is at most 40 points high.
enum class Plant {
    TREE,
    POPLAR,
    PINE,
    SNOWY_PINE,
    CHERRY,
    GINKGO,
    WILLOW,
    PALM,
    ACACIA,
    BAMBOO,
    CACTUS,
    BUSH,
    FLOWERS,
    TULIPS,
    LAMP,
    ROCK,
    SNOWMAN,
};

void paintPlant(Canvas& canvas, Plant plant);
