// Shows what a dying butterfly or firecracker has cleared. The rules have already cleared it; the view plays
// the hits when the butterfly or the blast gets there.
#pragma once

#include "app/game/elementModels/clearInfo.h"

#include <functional>
#include <span>

class BaseEntity;
class LevelView;

// The cells that this entity has cleared; empty for all entities but butterflies and firecrackers.
std::span<const ClearInfo> getClearInfos(const BaseEntity& entity);

// Plays the hits, lets bombs among the targets go off, and then calls back.
void clearTargets(LevelView& levelView, std::span<const ClearInfo> infos, std::function<void()> done = {});
