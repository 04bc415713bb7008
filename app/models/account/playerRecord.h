// Everything that a player has and has done, but for the levels. Plain data: the rules stand in
// itemModelHelper, strengthHelper and dailyRoutine. Times are whole seconds since the epoch.
#pragma once

#include "app/messages/rpcEnum.h"

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

// One thing that somebody handed to the player. In the bag each record is one unit, whatever its count says.
struct ItemRecord {
    int itemId = 0;
    int count = 0; // of a currency or of energy
    int64_t createTime = 0;
    ItemType type = ItemType::CLIENT;
    std::string objectId;     // tells units apart; empty for what is only counted
    int cdkey = 0;            // only of a gold leaf found on a board: its row in the gold award table
    bool isUnlimited = false; // only of energy: it may go above the maximum

    bool operator==(const ItemRecord&) const = default;
};
using ItemLists = std::map<int, std::vector<ItemRecord>>; // by item id, the oldest first

struct NewbieGiftState {
    bool isGetFirst = false;
    bool isGetSecond = false;
    int remainSecondTime = 0;   // these two in seconds
    int remainStrengthTime = 0; // of unlimited energy
    int64_t lastSyncTime = 0;   // from when on they run down

    bool operator==(const NewbieGiftState&) const = default;
};

// As a new player finds it.
struct PlayerRecord {
    std::string nickname;
    int headImage = 1; // 1 to 6
    int silver = 50000;
    int gold = 0;
    int payAmount = 0; // paid in all, in cents

    int strength = 25; // energy
    int maxStrength = 25;
    int64_t lastStrengthRecoverTime = 0; // the next point comes back 240 seconds after it
    int unlimitStrengthRemainTime = 0;   // seconds of play

    ItemLists items;     // the bag
    ItemLists usedItems; // used or expired, which the server doesn't know yet
    std::set<int> usedCdkeys;
    int rewardNumber = 0;                    // of the last won level whose rewards have arrived here
    std::vector<int> clientGold;             // cdkeys whose gold the server hasn't confirmed yet
    std::vector<std::string> receivedOrders; // the server doesn't know yet that their goods have come

    std::map<std::string, int, std::less<>> routines; // how often each was done today
    int64_t lastRoutineTime = 0;                      // tells which day that was

    bool enableMusic = true;
    bool enableNotification = true;
    bool enableSoundEffect = true;

    std::string lastUpdateVersion; // installed by the player, who can still claim the gift for it
    NewbieGiftState newbieGift;
    std::set<int> shownGuides;
    std::set<int> shownStories;
    std::map<int, int> recommendPropCounts; // failures of a level since an item was last offered for it
    int dianJiGuanKaNum = 0;                // how often the main screen has shown where to tap

    // The server may know this player better: nothing was found here. Until a synchronisation has succeeded.
    bool needServerData = false;

    bool operator==(const PlayerRecord&) const = default;
};
