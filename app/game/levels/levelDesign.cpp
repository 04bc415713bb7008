/*
 * Chooses the colours and weights for a player, holding the difficulty number within each list:
 * with four weights, -2 takes the first and 7 the last.
 */
#include "app/game/levels/levelDesign.h"

#include <algorithm>

ColorDraw colorDrawOf(const LevelDesign& design, std::optional<int> difficulty) {
    if (!difficulty || !design.difficulty) {
        // A weight equal to the number of colours makes all of them equally likely.
        const auto weight = static_cast<double>(design.colors.size());
        return {design.colors, weight, weight};
    }
    const auto weightOf = [&](const std::vector<double>& weights) {
        return weights.at(std::min<size_t>(std::max(*difficulty, 0), weights.size() - 1));
    };
    return {design.difficulty->sequence, weightOf(design.difficulty->initWeights),
            weightOf(design.difficulty->dropWeights)};
}
