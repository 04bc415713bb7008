// How the player gets things and spends them. Every award goes through `receiveItems`, and every used item
// through `useItem`.
//
//     receiveItems(newBagItem(awards, ItemEvent::LEVEL_SUCCESS)); // of awards that the phone itself grants
//
// An award says "three hammers", while the bag holds one record for each hammer. The server sends such
// records.
#pragma once

#include "app/config/awardItem.h"
#include "app/models/account/playerRecord.h"

#include <vector>

int getGold();
void addGold(int count); // this and the next one save the record
void minusGold(int count);
int getSilver();
void addSilver(int count);
void minusSilver(int count);

// Items of an order that several phones may grant get names made of its id, so that they are the same items
// on each phone.
std::vector<ItemRecord> newBagItem(const std::vector<AwardItem>& awards, ItemEvent reason,
                                   const std::string& orderId = "");
// The reverse of `newBagItem`, for showing what the server has granted.
std::vector<AwardItem> countAwards(const std::vector<ItemRecord>& items);
void receiveItems(const std::vector<ItemRecord>& items);
// Gives the player the rewards of the last won level, unless he has them already.
void receiveLevelRewards();
// Gives the player goods that the server sends for an order or a claim. The server repeats them until the
// phone has confirmed their id, so they may come twice. Returns false when the player already has them.
bool receiveOrder(const std::string& orderId, const std::vector<ItemRecord>& items);

// Removes up to `count` items from the bag, the oldest first, and returns them.
std::vector<ItemRecord> useItem(int itemId, int count = 1);
int getItemCount(int itemId);
// How many of each item the bag holds.
std::vector<AwardItem> getItemCountList();

// If the item is valid for a day only, that day begins when the item gets to this phone. The servers and the
// player's other phones may have another time, by which it would be over at once. `receiveItems` sees to it
// itself.
void beginDay(ItemRecord& item);
// Removes items that were valid for a day only. Called after loading, and before the bag is shown.
void removeTimeLimitedItem();
