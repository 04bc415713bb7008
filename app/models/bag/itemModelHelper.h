// How things become the player's, and how they are spent: every award that any screen grants goes through
// `receiveItems`, every item that is used through `useItem`.
//
//     receiveItems(newBagItem(awards, ItemEvent::LEVEL_SUCCESS)); // of awards that the phone itself grants
//
// An award says "three hammers"; the bag holds a record of each. The server grants records.
#pragma once

#include "app/config/awardItem.h"
#include "app/models/account/playerRecord.h"

#include <vector>

int getGold();
void addGold(int count); // these two save the record
void minusGold(int count);
int getSilver();
void addSilver(int count);
void minusSilver(int count);

std::vector<ItemRecord> newBagItem(const std::vector<AwardItem>& awards, ItemEvent reason);
// The way back, for showing what the server has granted.
std::vector<AwardItem> countAwards(const std::vector<ItemRecord>& items);
void receiveItems(const std::vector<ItemRecord>& items);
// What the last won level has earned, unless it has arrived already.
void receiveLevelRewards();
// Goods that the server hands out for an order or a claim. It sends them until the phone has confirmed their
// id, so they may come twice. False: they are here already, or the server's own bag is about to replace this
// one, and they come again after that.
bool receiveOrder(const std::string& orderId, const std::vector<ItemRecord>& items);

// Up to `count` units, the oldest first, and those that it took.
std::vector<ItemRecord> useItem(int itemId, int count = 1);
int getItemCount(int itemId);
// One line for each item in the bag.
std::vector<AwardItem> getItemCountList();

// Takes out what has had its day. After each load, and before the bag is shown.
void removeTimeLimitedItem();
