// Reports the steps of a player who found an offer in a red envelope.
#pragma once

#include <string>

struct SellConfig;

// The step to report when the player closes the window of an offer for real money that was opened from the
// envelope.
constexpr int HONG_BAO_OFFER_CLOSED = 4;

void hongBaoClientEvent(const SellConfig& offer, int step);
// Called by the phone, which shows the envelopes: "[account id, kind of gift, price step, step]".
void onHongBaoClientEvent(const std::string& values);
