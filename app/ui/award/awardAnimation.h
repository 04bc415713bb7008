// Rewards fly from where the player got them to the counter or button that holds them, and the counters roll
// up. The player has them already; this only shows it.
//
// Everything belongs to the current scene and ends with it. Start points are in screen coordinates.
#pragma once

#include "app/models/bag/itemModelHelper.h"
#include "base/geometry.h"

#include <functional>
#include <vector>

// `update` is called at each icon that arrives, `callback` once at the end.
using AwardCallback = std::function<void()>;

void playAwardAnimation(const std::vector<AwardItem>& awards, Vec2 start, const AwardCallback& callback = {},
                        const AwardCallback& update = {});

void playAwardStrengthAnimation(int count, Vec2 start, const AwardCallback& callback,
                                const AwardCallback& update = {});
// The same to another place than the counter at the top, and the counters roll from the first moment on.
void flyStrength(int count, Vec2 start, Vec2 target);
void playAwardSilverAnimation(int count, Vec2 start, const AwardCallback& callback,
                              const AwardCallback& update = {});
void playAwardGoldAnimation(int count, Vec2 start, const AwardCallback& callback,
                            const AwardCallback& update = {});
void playAwardItemAnimation(int itemId, int count, Vec2 start, const AwardCallback& callback,
                            const AwardCallback& update = {});
// Calls back when the last star sets off.
void playAwardStarAnimation(int count, Vec2 start, const AwardCallback& callback = {});
