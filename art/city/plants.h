#pragma once

#include "art/kit/canvas.h"

// What grows in the cities' streets and gardens. Each stands on (0, 0) and is 40 points high or less.
enum class Plant {
    TREE,
    POPLAR,
    PINE,
    SNOWY_PINE,
    CHERRY,
    GINKGO,
    WILLOW,
    BIRCH,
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
