/*
 * Turns the account, the player's record and the level progress into bytes for a file and back.
 * Each `encode` copies its record into a protobuf message, and `sealed` serializes that and
 * appends a checksum which also depends on the kind of file. On the way back, the function from
 * `isWhole` has to accept the bytes before a decoder gets them, since the decoders don't look at
 * the checksum. Encoder and decoder of a record must be changed together, above all where a map is
 * stored as lists.
 */
#include "app/models/account/storedMessages.h"

#include "app/models/account/messageRecords.h"
#include "engine/files/checksum.h"
#include "messages/clientData.pb.h"

namespace {

// The checksum is a field of the message itself. It has the same field number in all of the messages, so any
// of them can be used to write it.
std::string ending(uint32_t sum) {
    clientData::AccountInfo end;
    end.set_checksum(sum);
    return end.SerializeAsString();
}

// The checksum includes the kind, so that a file can't be mistaken for one of another kind.
uint32_t sumOf(std::string_view bytes, StoredKind kind) {
    // The kind is added as one more byte, 2 for PLAYER, but only to what is summed. It isn't
    // stored as such, so the reader has to know which kind he expects. Changing the numbers of
    // `StoredKind` would make existing files fail the check.
    return checksum(std::string(bytes) + static_cast<char>(kind));
}

// The result is still a single message, because protobuf lets serialized fields simply follow each
// other. The checksum is that of all bytes before it, so nothing may be added after it.
std::string sealed(const google::protobuf::MessageLite& message, StoredKind kind) {
    std::string bytes = message.SerializeAsString();
    bytes += ending(sumOf(bytes, kind));
    return bytes;
}

// Doesn't tell whether the bytes could be read, which is why `isWhole` has to be asked first.
template <typename Message>
Message parsed(std::string_view bytes) {
    Message message;
    message.ParseFromArray(bytes.data(), static_cast<int>(bytes.size()));
    return message;
}

} // namespace

// The returned function holds its own copy of `kind`, so it can be kept for as long as needed.
std::function<bool(std::string_view)> isWhole(StoredKind kind) {
    return [kind](std::string_view bytes) {
        // Worked out once for all kinds. This relies on the ending having the same length for each
        // checksum, 0 included; otherwise the bytes would be split at the wrong place.
        static const size_t endSize = ending(0).size();
        // The sizes are unsigned, so the subtraction below would wrap around for fewer bytes than
        // an ending has.
        if (bytes.size() < endSize)
            return false;
        const std::string_view content = bytes.substr(0, bytes.size() - endSize);
        const std::string_view end = bytes.substr(content.size());
        return end == ending(sumOf(content, kind)) ||
               end == ending(checksum(content)); // written by an older game
    };
}

// ---- The account ----

std::string encode(const AccountRecord& account) {
    clientData::AccountInfo message;
    message.set_accountid(account.accountId);
    message.set_issynced(account.isSynced);
    message.set_lastlogintimestamp(account.lastLoginTimeStamp);
    return sealed(message, StoredKind::ACCOUNT);
}

// The values are given by position, so they must stay in the order of the fields of
// `AccountRecord`.
AccountRecord decodeAccount(std::string_view bytes) {
    const auto message = parsed<clientData::AccountInfo>(bytes);
    return {message.accountid(), message.issynced(), message.lastlogintimestamp()};
}

// ---- The player's record ----

std::string encode(const PlayerRecord& player) {
    // The arena owns the message with all its parts and frees them together at the end of the
    // function. `message` only refers to it, but the returned string is a copy.
    google::protobuf::Arena arena;
    auto& message = *google::protobuf::Arena::CreateMessage<clientData::MyInfo>(&arena);
    message.set_nickname(player.nickname);
    message.set_headimage(player.headImage);
    message.set_silver(player.silver);
    message.set_gold(player.gold);
    message.set_payamount(player.payAmount);

    message.set_strength(player.strength);
    message.set_maxstrength(player.maxStrength);
    message.set_laststrengthrecovertime(player.lastStrengthRecoverTime);
    message.set_unlimitstrengthremaintime(player.unlimitStrengthRemainTime);

    toMessages(player.items, *message.mutable_items());
    toMessages(player.usedItems, *message.mutable_useditems());
    toFlags(player.usedCdkeys, *message.mutable_usedcdkeys());
    for (const int cdkey : player.clientGold)
        message.mutable_goldsync()->add_clientgold()->set_cdkey(cdkey);

    auto& routine = *message.mutable_dailyroutine();
    // Key and count go into two separate lists and belong together by their position, so each pass
    // must add to both.
    for (const auto& [key, count] : player.routines) {
        routine.add_key(key);
        routine.add_completenumber(count);
    }
    routine.set_lastupdatetime(player.lastRoutineTime);

    auto& setting = *message.mutable_setting();
    setting.set_enablemusic(player.enableMusic);
    setting.set_enablenotification(player.enableNotification);
    setting.set_enablesoundeffect(player.enableSoundEffect);

    message.set_lastupdateversion(player.lastUpdateVersion);
    auto& gift = *message.mutable_newbiegfit();
    gift.set_isgetfirst(player.newbieGift.isGetFirst);
    gift.set_isgetsecond(player.newbieGift.isGetSecond);
    gift.set_remainsecondtime(player.newbieGift.remainSecondTime);
    gift.set_remainstrengthtime(player.newbieGift.remainStrengthTime);
    message.set_lastnewbiegiftsynctime(player.newbieGift.lastSyncTime);
    toFlags(player.shownGuides, *message.mutable_guidelist());
    toFlags(player.shownStories, *message.mutable_storylist());
    // The list has one place per level, up to the highest in the map, and the level id less 1 is
    // the index. Counts of 2 for level 3 and 1 for level 5 become 0, 0, 2, 0, 1. Ids must
    // therefore start at 1, and an empty map has no last entry to ask for.
    if (!player.recommendPropCounts.empty())
        message.mutable_recommendpropcounts()->Resize(player.recommendPropCounts.rbegin()->first, 0);
    for (const auto& [levelId, count] : player.recommendPropCounts)
        message.set_recommendpropcounts(levelId - 1, count);
    message.set_dianjiguankanum(player.dianJiGuanKaNum);
    message.set_needserverdata(player.needServerData);
    message.set_rewardnumber(player.rewardNumber);
    for (const std::string& orderId : player.receivedOrders)
        message.add_receivedorders(orderId);
    message.set_phone(player.phone);
    message.set_syncnumber(player.syncNumber);
    // Left unset when there is no sum, so that the decoder can tell this from a sum of zeros.
    if (player.agreedSum)
        toMessage(*player.agreedSum, *message.mutable_agreedsum());
    for (const std::string& orderId : player.repeatedOrders)
        message.add_repeatedorders(orderId);
    // Two lists again, matched by position.
    for (const KnownOrder& order : player.knownOrders) {
        message.add_knownorders(order.id);
        message.add_knownordertimes(order.time);
    }
    for (const std::string& report : player.formerReports)
        message.add_formerreports(report);
    message.set_changetime(player.changeTime);
    message.set_mergedrecord(player.mergedRecord);
    // Has to be the last step, since the checksum covers all fields set above.
    return sealed(message, StoredKind::PLAYER);
}

// C++ wants the named fields in the order in which `PlayerRecord` declares them. Those that need a
// loop or a check are left out there and filled in afterwards.
PlayerRecord decodePlayer(std::string_view bytes) {
    const auto message = parsed<clientData::MyInfo>(bytes);
    PlayerRecord player{
        .nickname = message.nickname(),
        .headImage = message.headimage(),
        .silver = static_cast<int>(message.silver()),
        .gold = static_cast<int>(message.gold()),
        .payAmount = static_cast<int>(message.payamount()),
        .strength = message.strength(),
        .maxStrength = message.maxstrength(),
        .lastStrengthRecoverTime = message.laststrengthrecovertime(),
        .unlimitStrengthRemainTime = message.unlimitstrengthremaintime(),
        .items = fromMessages(message.items()),
        .usedItems = fromMessages(message.useditems()),
        .usedCdkeys = fromFlags(message.usedcdkeys()),
        .rewardNumber = message.rewardnumber(),
        .receivedOrders = {message.receivedorders().begin(), message.receivedorders().end()},
        .repeatedOrders = {message.repeatedorders().begin(), message.repeatedorders().end()},
        .mergedRecord = message.mergedrecord(),
        .phone = message.phone(),
        .formerReports = {message.formerreports().begin(), message.formerreports().end()},
        .changeTime = message.changetime(),
        .syncNumber = message.syncnumber(),
        .lastRoutineTime = message.dailyroutine().lastupdatetime(),
        .enableMusic = message.setting().enablemusic(),
        .enableNotification = message.setting().enablenotification(),
        .enableSoundEffect = message.setting().enablesoundeffect(),
        .lastUpdateVersion = message.lastupdateversion(),
        .newbieGift = {message.newbiegfit().isgetfirst(), message.newbiegfit().isgetsecond(),
                       message.newbiegfit().remainsecondtime(), message.newbiegfit().remainstrengthtime(),
                       message.lastnewbiegiftsynctime()},
        .shownGuides = fromFlags(message.guidelist()),
        .shownStories = fromFlags(message.storylist()),
        .dianJiGuanKaNum = message.dianjiguankanum(),
        .needServerData = message.needserverdata(),
    };
    if (message.has_agreedsum())
        player.agreedSum = fromMessage(message.agreedsum());
    for (const auto& gold : message.goldsync().clientgold())
        player.clientGold.push_back(gold.cdkey());
    const auto& times = message.knownordertimes();
    // Orders may have been stored without times. With three ids and two times, the third gets
    // `lastRoutineTime`, which the initializer above has already set. A time of 0 would be further
    // back than `KnownOrder::MEMORY` reaches.
    for (int i = 0; i < message.knownorders_size(); ++i)
        player.knownOrders.push_back(
            {message.knownorders(i), i < times.size() ? times[i] : player.lastRoutineTime});
    const auto& routine = message.dailyroutine();
    // Reads only as many entries as both lists have, so that a key without a count is dropped.
    for (int i = 0; i < std::min(routine.key_size(), routine.completenumber_size()); ++i)
        player.routines[routine.key(i)] = routine.completenumber(i);
    // The reverse of `encode`: index 2 is level 3. Zeros only fill gaps and don't get an entry, so
    // a stored count of 0 comes back as a missing one.
    for (int i = 0; i < message.recommendpropcounts_size(); ++i)
        if (const int count = message.recommendpropcounts(i))
            player.recommendPropCounts[i + 1] = count;
    return player;
}

// ---- The levels ----

std::string encode(const LevelProgress& progress) {
    google::protobuf::Arena arena;
    auto& message = *google::protobuf::Arena::CreateMessage<clientData::MyLevel>(&arena);
    for (const WinRecord& win : progress.wins)
        toMessage(win, *message.add_changedwinlevel());
    // The map's key isn't written, as the message holds the level id itself; `decodeProgress`
    // rebuilds the key from it.
    for (const auto& [levelId, fail] : progress.fails)
        toMessage(fail, *message.add_changedfaillevel());
    for (const auto& [levelId, detail] : progress.based)
        toMessage(detail, *message.add_basedlevel());
    message.set_totalfailnum(progress.totalFailNum);
    message.set_laststarawardnum(progress.lastStarAwardNum);
    for (const ItemRecord& item : progress.rewards)
        toMessage(item, *message.add_rewards());
    message.set_rewardnumber(progress.rewardNumber);
    return sealed(message, StoredKind::LEVELS);
}

LevelProgress decodeProgress(std::string_view bytes) {
    const auto message = parsed<clientData::MyLevel>(bytes);
    LevelProgress progress;
    for (const auto& win : message.changedwinlevel())
        progress.wins.push_back(fromMessage(win));
    // If a level came twice, the later entry would replace the earlier one. The wins above are a
    // plain list and keep their order.
    for (const auto& fail : message.changedfaillevel())
        progress.fails[fail.levelid()] = fromMessage(fail);
    for (const auto& detail : message.basedlevel())
        progress.based[detail.levelid()] = fromMessage(detail);
    progress.totalFailNum = message.totalfailnum();
    progress.lastStarAwardNum = message.laststarawardnum();
    progress.rewards = recordsOf(message.rewards());
    progress.rewardNumber = message.rewardnumber();
    return progress;
}
