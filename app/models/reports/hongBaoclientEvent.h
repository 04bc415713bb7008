// Reports how far players come on their way to an offer that they found in a red envelope.
#pragma once

struct SellConfig;

// The offer's window, opened from there for a money offer, has closed.
constexpr int HONG_BAO_OFFER_CLOSED = 4;

void hongBaoClientEvent(const SellConfig& offer, int step);
