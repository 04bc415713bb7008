// What a dying butterfly or firecracker has cleared. The rules have done it already; the hits are played when
// its effect gets there.
#pragma once

#include "app/game/elementModels/clearInfo.h"

#include <functional>
#include <span>

class BaseEntity;
class LevelView;

// Empty for all others.
std::span<const ClearInfo> getClearInfos(const BaseEntity& entity);

// Calls back when all hits have been played. Bombs among the targets go off, too.
void clearTargets(LevelView& levelView, std::span<const ClearInfo> infos, std::function<void()> done = {});
