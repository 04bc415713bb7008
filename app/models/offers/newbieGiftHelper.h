// The two gifts for new players. The first one includes some time of unlimited energy, and the second one can
// be taken only after a wait. The player's record keeps both times, and which gifts were taken.
#pragma once

#include "app/models/bag/itemModelHelper.h"

#include <string_view>
#include <vector>

struct NewbieGiftState;

// The order id of the first gift. It is the same whether the servers give the gift or the phone does it
// without them, so that the gift counts once.
inline constexpr const char* FIRST_GIFT_ORDER = "newbieFirstGift";

namespace newbieGiftHelper {

void listenToServer(); // handles the replies that bring a gift
void sync();
// Takes over the state that the server describes.
void initNewbieGiftInfo(const NewbieGiftState& told);
// Gives the player the first gift without asking a server.
void getFirstNewbieGift();

bool wasGetFirstNewbieGift();
bool wasGetSecondNewbieGift();
int getSecondNewbieGiftRemainTime(); // seconds until it can be taken
int getUnlimitedStrengthTime();      // seconds of unlimited energy left from the first gift

} // namespace newbieGiftHelper

// What a gift contains, by its codename: the table `config/giftConfig.json`.
std::vector<AwardItem> giftAwards(std::string_view codename);
