// What the servers grant, by the codenames of the game's catalogue.
#pragma once

#include "base/dataFile.h"
#include "messages/commonMessage.pb.h"

#include <string>

using Goods = google::protobuf::RepeatedPtrField<commonMessage::Item>;

// 0 for what is no item.
int itemIdOf(const std::string& codename);
// Whether a board can hold a gold leaf with that key.
bool isBoardGold(int cdkey);
// As the phone takes them in: a record for each thing in the bag, one with a count for leaves and energy.
void addGoods(Goods& goods, int itemId, int count);
// Of a table such as {"muChui": 1, "lvYeZi": 500}.
Goods goodsOf(const SourceValue& awards);
