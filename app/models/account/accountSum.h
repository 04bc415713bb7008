// The gold, silver and items of an account are one sum, which all of its phones share. No phone's record
// replaces it. Each phone only adds what it has won and subtracts what it has spent. The servers count that
// in when a phone synchronises, and the phone does the same with their answer.
#pragma once

#include "app/models/account/playerRecord.h"

AccountSum sumOf(const PlayerRecord& player);

// Applies to `sum` what has changed between `before` and `now`. Nothing falls below zero, even when two
// phones have spent the same gold.
AccountSum withChange(AccountSum sum, const AccountSum& before, const AccountSum& now);
// Leaves only what `withChange` needs to know of two lists of items.
void removeCommon(ItemLists& before, ItemLists& now);
// Adds the items that `sum` doesn't contain.
AccountSum withItems(AccountSum sum, const ItemLists& others);
