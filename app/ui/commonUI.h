// Tips that several windows show.
#pragma once

#include "app/models/bag/itemModelHelper.h"
#include "engine/stage/node.h"

#include <optional>
#include <string>

// A text of the tables: those that begin with "@" are the key of one in the player's language.
std::string inPlayersLanguage(const std::string& text);

// What an item is, and how many of it there are.
NodePtr createItemTip(int itemId, std::optional<int> count = {});

// What a hidden level holds for the player. Of several rewards of one kind the last one shows.
NodePtr createHideLevelRewardTip(const std::vector<AwardItem>& awards);
