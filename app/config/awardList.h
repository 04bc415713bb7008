// Rewards as the tables write them, by the codenames of the items: {"muChui": 2, "lvYeZi": 500}
#pragma once

#include "app/config/awardItem.h"
#include "base/dataFile.h"

// What is no item, or no count, is told as a fault and left out.
std::vector<AwardItem> readAwards(Properties& table, std::string_view key);
