// The two gifts for newcomers. The first one also brings unlimited energy for a while; the second one has to
// be waited for. What was taken, and both times, stand in the player's record.
#pragma once

#include "app/models/bag/itemModelHelper.h"

#include <string_view>
#include <vector>

struct NewbieGiftState;

namespace newbieGiftHelper {

void listenToServer(); // for the answers that bring a gift
void sync();
// As the server tells it.
void initNewbieGiftInfo(const NewbieGiftState& told);
// What the first one holds without a server.
void getFirstNewbieGift();

bool wasGetFirstNewbieGift();
bool wasGetSecondNewbieGift();
int getSecondNewbieGiftRemainTime(); // seconds until it can be taken

} // namespace newbieGiftHelper

// The contents of a gift, by its codename: the table `config/giftConfig.json`.
std::vector<AwardItem> giftAwards(std::string_view codename);
