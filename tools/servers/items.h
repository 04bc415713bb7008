// Makes the goods that the servers grant, from the codenames in the game's catalogue.
#pragma once

#include "base/dataFile.h"
#include "messages/commonMessage.pb.h"

#include <optional>
#include <string>

using Goods = google::protobuf::RepeatedPtrField<commonMessage::Item>;

// 0 for an unknown codename.
int itemIdOf(const std::string& codename);
// Whether the bag holds this item. Leaves and energy are only counted.
bool isForBag(int itemId);
// How much gold a leaf on a board gives. Nothing for a key that no board has.
std::optional<int> goldAward(int cdkey);
// Adds goods in the form that the phone expects: one record for each item in the bag, but a single record
// with a count for leaves and energy.
void addGoods(Goods& goods, int itemId, int count);
// Reads a table such as {"muChui": 1, "lvYeZi": 500}.
Goods goodsOf(const SourceValue& awards);
