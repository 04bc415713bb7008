// Offers another payment channel after a payment that failed or was cancelled.
#pragma once

#include "app/sdk/channelsDef.h"

#include <string_view>

// A result other than "Failed" counts as cancelled.
void showPayOption(Channel chargeType, std::string_view result);
