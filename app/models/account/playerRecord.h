// Everything that a player has and has done, except for the levels. Plain data: the rules are in
// itemModelHelper, strengthHelper and dailyRoutine. Times are whole seconds since the epoch.
//
// A new field is forgotten at the next start unless `MyInfo` of clientData.proto has it too, and both
// `encode` and `decodePlayer` in storedMessages.cpp copy it. A file of an older game doesn't have the field,
// and then the message returns 0, false or an empty text. If the default is something else, make the field of
// the message `optional`, and let `decodePlayer` copy it only if it `has_` it. What the servers shall know
// also goes through `tellPlayer` and `takeOver` in playerSync.cpp, and through `takePlayer` in
// syncHelper.cpp.
#pragma once

#include "app/messages/rpcEnum.h"

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

// Something that the player received. In the bag, each record is one item, whatever its `count` says.
struct ItemRecord {
    int itemId = 0;
    int count = 0; // for currencies and energy: how much
    int64_t createTime = 0;
    ItemType type = ItemType::CLIENT;
    std::string objectId;     // unique for each item in the bag; empty for currencies and energy
    int cdkey = 0;            // for a gold leaf found on a board: its one-time key
    bool isUnlimited = false; // for energy: may exceed the maximum

    bool operator==(const ItemRecord&) const = default;
};
using ItemLists = std::map<int, std::vector<ItemRecord>>; // by item id, the oldest first

// The gold, silver and items of an account, which all of its phones share; see accountSum.h.
struct AccountSum {
    int64_t number = 0; // the servers give each sum another number; 0 for what a new player has
    int gold = 0;
    int silver = 0;
    ItemLists items;

    bool operator==(const AccountSum&) const = default;
};

// The id of an order that the player has received. The servers may send an order again, so that phones and
// servers remember each one for a while.
struct KnownOrder {
    static constexpr int64_t MEMORY = 90 * 86400; // seconds

    std::string id;
    int64_t time = 0; // when it came

    bool operator==(const KnownOrder&) const = default;
};

struct NewbieGiftState {
    bool isGetFirst = false;
    bool isGetSecond = false;
    int remainSecondTime = 0;   // seconds until the second gift can be taken
    int remainStrengthTime = 0; // seconds of unlimited energy that are left
    int64_t lastSyncTime = 0;   // when the two numbers above were right

    bool operator==(const NewbieGiftState&) const = default;
};

// The defaults are what a new player has.
struct PlayerRecord {
    std::string nickname;
    int headImage = 1; // number of the picture, from 1 to 9
    int silver = 50000;
    int gold = 0;
    int payAmount = 0; // all money ever paid, in cents

    int strength = 25; // energy
    int maxStrength = 25;
    int64_t lastStrengthRecoverTime = 0; // the next point of energy comes 240 seconds after this time
    int unlimitStrengthRemainTime = 0;   // seconds of unlimited energy; they pass only while the game runs

    ItemLists items;     // the bag
    ItemLists usedItems; // used or expired items of which the server doesn't know yet
    std::set<int> usedCdkeys;
    int rewardNumber = 0;        // number of the last won level whose rewards have been received
    std::vector<int> clientGold; // one-time keys of gold leaves that the server hasn't confirmed yet
    std::vector<std::string> receivedOrders; // ids of received orders that the server hasn't confirmed yet
    std::vector<KnownOrder> knownOrders;     // the oldest first
    std::vector<std::string> repeatedOrders; // known ones of which the server has to be told again
    std::string mergedRecord;                // the phone's id in the record that `bringAlong` has added last

    // With these the servers count what the player has won and spent on this phone.
    std::string phone; // the phone's own id, which is new at each start of the game
    // For each start since the last answer: what had changed before. See `startAnew`.
    std::vector<std::string> formerReports;
    int64_t changeTime = 0; // when the record last changed; later than before, whatever the clock says
    int64_t syncNumber = 0; // how many synchronisations have begun here
    std::optional<AccountSum>
        agreedSum; // the last sum that the servers told; none in the record of an older game

    std::map<std::string, int, std::less<>> routines; // by key, how often each routine was done today
    int64_t lastRoutineTime = 0;                      // any time of the day that the counts belong to

    bool enableMusic = true;
    bool enableNotification = true;
    bool enableSoundEffect = true;

    // Version of the update for which the player can still claim a gift; empty when there is none.
    std::string lastUpdateVersion;
    NewbieGiftState newbieGift;
    std::set<int> shownGuides;
    std::set<int> shownStories;
    // By level, how often it was failed since an item was last offered.
    std::map<int, int> recommendPropCounts;
    int dianJiGuanKaNum = 0; // how often the home screen has shown where to tap

    // Set for a player without a file on this phone, since the server may know more about him. Cleared after
    // the first successful synchronisation.
    bool needServerData = false;

    bool operator==(const PlayerRecord&) const = default;
};
