// Tips that several windows show.
#pragma once

#include "app/models/bag/itemModelHelper.h"
#include "engine/stage/node.h"

#include <optional>
#include <string>

// Texts in the tables that begin with "@" are keys. This returns the text for such a key, and any other text
// unchanged.
std::string inPlayersLanguage(const std::string& text);

// Describes an item and, if given, says how many there are.
NodePtr createItemTip(int itemId, std::optional<int> count = {});

// Shows the reward in a hidden level. Among rewards of the same kind, only the last one is shown.
NodePtr createHideLevelRewardTip(const std::vector<AwardItem>& awards);
