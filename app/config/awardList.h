// Rewards as the tables write them, by the codenames of the items: {"muChui": 2, "lvYeZi": 500}
#pragma once

#include "app/config/awardItem.h"
#include "base/dataFile.h"

// An unknown item or a wrong count is logged as a fault and left out.
std::vector<AwardItem> readAwards(Properties& table, std::string_view key);
