// Rewards fly from where the player got them to the counter or button that holds them, and the counters count
// up. The player already owns them; this only shows it.
//
// The animations belong to the current scene, and end with it. Start points are on the screen.
#pragma once

#include "app/models/bag/itemModelHelper.h"
#include "base/geometry.h"

#include <functional>
#include <vector>

// `update` is called for each icon that arrives, and `callback` once at the end.
using AwardCallback = std::function<void()>;

void playAwardAnimation(const std::vector<AwardItem>& awards, Vec2 start, const AwardCallback& callback = {},
                        const AwardCallback& update = {});

void playAwardStrengthAnimation(int count, Vec2 start, const AwardCallback& callback,
                                const AwardCallback& update = {});
// Lets energy fly to another place than the counter at the top. The counters begin to count up at once.
void flyStrength(int count, Vec2 start, Vec2 target);
void playAwardSilverAnimation(int count, Vec2 start, const AwardCallback& callback,
                              const AwardCallback& update = {});
void playAwardGoldAnimation(int count, Vec2 start, const AwardCallback& callback,
                            const AwardCallback& update = {});
void playAwardItemAnimation(int itemId, int count, Vec2 start, const AwardCallback& callback,
                            const AwardCallback& update = {});
// Calls back when the last star begins to fly.
void playAwardStarAnimation(int count, Vec2 start, const AwardCallback& callback = {});
