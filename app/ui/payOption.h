// Offers another payment channel after a payment that failed or was cancelled.
#pragma once

#include "app/sdk/channelsDef.h"

#include <string_view>

// Any result other than "Failed" means that the player has cancelled.
void showPayOption(Channel chargeType, std::string_view result);
// Does the same as the button "cancel". Returns whether there was an offer.
bool leavePayOption();
