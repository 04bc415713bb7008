/*
 * Synchronises the player, his levels and his city with the server, and starts the background
 * fetches of other parts of the game. `syncAll` keeps a copy of what it sends, and when the reply
 * comes, changes made since then are told apart by that copy. Gold and items are merged at once,
 * but levels that can't be reconciled leave a conflict in `status`, which lasts until `restore`
 * takes the server's levels or a later synchronisation settles it. Login, waking and the return
 * from a level each run their part of one table, in its order.
 */
#include "app/models/account/syncHelper.h"

#include "app/event/eventBus.h"
#include "app/models/account/accountInfo.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/playerInfo.h"
#include "app/models/account/playerSync.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/days/bulletinInfo.h"
#include "app/models/days/receiveStrengthHelper.h"
#include "app/models/days/signInHelper.h"
#include "app/models/days/taskInfoHelper.h"
#include "app/models/days/taskInfoStatistics.h"
#include "app/models/friends/friendHelper.h"
#include "app/models/friends/mailHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/offers/activitysHelper.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "app/models/offers/pushGiftHelper.h"
#include "app/models/offers/pushGiftSellHelper.h"
#include "app/models/offers/shopHelper.h"
#include "app/network/rpcService.h"
#include "app/stat/statUpload.h"
#include "messages/client2server.pb.h"

#include <algorithm>

using namespace clientToServerMsg;

namespace {

// What is fetched or sent in the background, in this order. A new part of the game that gets data from the
// server adds a line.
struct Refresh {
    void (*sync)();
    bool isAfterLogin;
    bool isAfterLevel;
    bool isAfterWaking = false; // while the phone slept, it may have changed
};
// The lambdas capture nothing, so they convert to plain function pointers and the table can be
// constant. The helpers are first asked for when an entry runs.
constexpr Refresh REFRESHES[] = {
    {[] { syncHelper().syncAll(); }, false, true},
    {[] { statUpload().sync(); }, false, true},
    // From here on, data that the phone only shows
    {[] { bulletinInfo().sync(); }, true, false},
    {[] { shopHelper().sync(); }, true, true, true},
    {[] { newbieGiftHelper::sync(); }, true, false},
    {[] { pushGiftHelper().sync(); }, true, false},
    {[] { activitysHelper().sync(); }, true, true},
    {[] { pushGiftSellHelper().sync(); }, true, false},
    {[] { signInHelper().sync(); }, true, true},
    {[] { mailHelper().sync(); }, true, true},
    {[] { receiveStrengthHelper().sync(); }, true, true, true},
};

// Serves the replies to both `synchronizeRequest` and `synchronizeLevelRequest`, which have these
// fields in common.
template <typename Response>
ServerLevels levelsOf(const Response& response) {
    ServerLevels levels{.lastStarAwardNum = response.laststarawardnum(),
                        .totalFailNum = response.totalfailnum()};
    for (const commonMessage::LevelDetail& detail : response.basedlevel())
        levels.based.emplace(detail.levelid(), fromMessage(detail));
    return levels;
}

// The player comes from the caller's copy, but the levels are read live. So it has to be called
// right after the snapshot is taken, or the two might differ.
SynchronizeRequest makeRequest(const PlayerRecord& player) {
    const LevelProgress& levels = levelInfo().getProgress();
    SynchronizeRequest request;
    request.set_gold(player.gold);
    request.set_silver(player.silver);
    request.set_headimage(player.headImage);
    request.set_nickname(player.nickname);
    request.set_needserverdata(player.needServerData);
    toMessages(player.items, *request.mutable_items());
    toMessages(player.usedItems, *request.mutable_useditems());
    for (const int cdkey : player.clientGold)
        request.mutable_goldsync()->add_clientgold()->set_cdkey(cdkey);
    for (const std::string& orderId : player.receivedOrders)
        request.add_receivedorders(orderId);
    request.set_totalfailnum(levels.totalFailNum);
    for (const WinRecord& win : levels.wins)
        toMessage(win, *request.add_changedwinlevel());
    for (const auto& [levelId, fail] : levels.fails)
        toMessage(fail, *request.add_changedfaillevel());
    request.set_clientmaxpassedlevelid(levelInfo().getMaxPassedLevelId());
    request.set_clienttotalstar(levelInfo().getTotalStar());
    request.set_phone(player.phone);
    request.set_number(player.syncNumber);
    if (player.agreedSum)
        toMessage(*player.agreedSum, *request.mutable_agreedsum());
    toFlags(player.usedCdkeys, *request.mutable_usedcdkeys());
    return request;
}

// Fills only those fields of `answer` that `takeOver` reads; the others keep their defaults and
// have no effect. Saving is left to the caller.
void takePlayer(const SynchronizeResponse& response, const PlayerRecord& told) {
    PlayerRecord answer;
    answer.agreedSum = {.number = response.sumnumber(),
                        .gold = static_cast<int>(response.gold()),
                        .silver = static_cast<int>(response.silver()),
                        .items = fromMessages(response.items())};
    answer.headImage = response.headimage();
    answer.nickname = response.nickname();
    // An impossible maximum is replaced by the one that was told, with which `takeOver` changes
    // nothing.
    answer.maxStrength =
        isPossibleMaxStrength(response.maxstrength()) ? response.maxstrength() : told.maxStrength;
    answer.payAmount = static_cast<int>(response.payamount());
    answer.usedCdkeys = fromFlags(response.usedcdkeys());
    PlayerRecord& player = playerInfo().record;
    // Remembered before `takeOver` writes to the live record, so that the displays are told only
    // of real changes.
    const int gold = player.gold, silver = player.silver;
    takeOver(player, told, std::move(answer));
    if (player.gold != gold)
        eventBus().dispatch(eventType::update_gold_value, player.gold);
    if (player.silver != silver)
        eventBus().dispatch(eventType::update_silver_value, player.silver);
}

} // namespace

// The next synchronisation counts as the first again, and an open conflict is dropped.
void SyncHelper::init() {
    syncCount = 0;
    status.reset();
}

void SyncHelper::syncAll(std::function<void(ErrorCode)> callback) {
    // Counts calls, not successes: after a failed first attempt, the next one is no longer the
    // first.
    const bool isFirst = ++syncCount == 1;
    struct Sync {
        int expected = 2;
        int failed = 0;
        PlayerRecord player; // this and `levels` are what the server was sent
        LevelSnapshot levels;
    };
    // Shared by the lambdas below, which may still need it when this function has returned.
    const auto sync = std::make_shared<Sync>();
    // Runs once for the player's part and once for the city's, and the second run calls back. Only
    // two IO errors make a failure; with one, or with another error code, the caller still gets
    // SUCCESS.
    const auto count = [sync, callback = std::move(callback)](ErrorCode code) {
        sync->failed += code == ErrorCode::IO_ERROR;
        if (--sync->expected == 0 && callback)
            callback(sync->failed == 2 ? ErrorCode::IO_ERROR : ErrorCode::SUCCESS);
    };
    const auto make = [sync] {
        // The raised number is saved before the request is built. Otherwise a game that ended too
        // early could use the same number for a different request.
        ++playerInfo().record.syncNumber;
        playerInfo().saveToFile();
        sync->player = playerInfo().record;
        // The copy must list just the orders that are sent, because `takeOver` removes exactly
        // these from the live record.
        sync->player.receivedOrders = playerInfo().getOrdersToConfirm();
        sync->levels = levelInfo().snapshot();
        return makeRequest(sync->player);
    };
    const auto onReply = [=, this](const SynchronizeResponse& reply) {
        if (errorCodeOf(reply) != ErrorCode::SUCCESS)
            return count(errorCodeOf(reply));
        // Comes before the levels are looked at, so gold and items are merged even if the levels
        // are in conflict.
        takePlayer(reply, sync->player);
        const auto result = static_cast<SyncResult>(reply.syncresult());
        // After MERGE_FAIL the conflict is stored without levels, and `restore` has to fetch them.
        // An OVERRIDE is applied at once in the first synchronisation, but later it is kept with
        // the server's levels until `restore` is called.
        if (result == SyncResult::MERGE_FAIL)
            status.reset(new Status{result, {}, sync->levels});
        else if (result == SyncResult::OVERRIDE && !isFirst)
            status.reset(new Status{result, levelsOf(reply), sync->levels});
        else {
            levelInfo().setSyncResponse(levelsOf(reply), result, sync->levels);
            if (result == SyncResult::OVERRIDE)
                cityBuildInfoHelper().onLevelsReplaced();
            status.reset(); // there is no conflict any more
        }
        accountInfo().setSynced();
        playerInfo().saveToFile();
        if (status)
            conflictFound();
        // Last, so that a callback finds the merged and saved state.
        count(ErrorCode::SUCCESS);
    };
    // The failure is counted here, since otherwise `expected` would never reach 0 and the callback
    // would never run.
    if (!rpcService().requestFresh(rpc::synchronizeRequest, make, onReply))
        count(ErrorCode::IO_ERROR); // another synchronisation is under way
    cityBuildInfoHelper().sync(true, count);
}

void SyncHelper::restore(std::function<void(bool)> callback) {
    // `levels` and `told` may refer to parts of `status`, so it can be reset only after both have
    // been used. The callback is called unchecked and mustn't be empty, unlike that of `syncAll`.
    const auto end = [this, callback](const ServerLevels& levels, const LevelSnapshot& told) {
        levelInfo().setSyncResponse(levels, SyncResult::OVERRIDE, told);
        cityBuildInfoHelper().onLevelsReplaced();
        status.reset();
        callback(true);
    };
    if (!status)
        return callback(false);
    // The server's levels came with the reply, so no request is needed.
    if (status->syncResult == SyncResult::OVERRIDE)
        return end(status->levels, status->told);
    const auto told = std::make_shared<LevelSnapshot>();
    // The snapshot is taken together with the request, so that it matches what the server is sent:
    // all levels, not just the changed ones.
    const auto make = [told] {
        *told = levelInfo().snapshot();
        SynchronizeLevelRequest request;
        for (const auto& [levelId, detail] : levelInfo().getAllLevelDetail())
            toMessage(detail, *request.add_clientbasedlevel());
        return request;
    };
    rpcService().requestFresh(rpc::synchronizeLevelRequest, make, [=](const SynchronizeLevelResponse& reply) {
        // After an error, `status` stays as it is, and `restore` can be tried again.
        if (errorCodeOf(reply) == ErrorCode::SUCCESS)
            end(levelsOf(reply), *told);
        else
            callback(false);
    });
}

// Sends just the name and the picture, without waiting for a full synchronisation.
void SyncHelper::reportPlayer() {
    SyncBaseInfo message;
    message.set_nickname(playerInfo().record.nickname);
    message.set_headimage(playerInfo().record.headImage);
    rpcService().report(rpc::syncBaseInfo, message);
}

// Leaves out the first two entries, so `syncAll` isn't started from here.
void SyncHelper::login() {
    for (const Refresh& refresh : REFRESHES)
        if (refresh.isAfterLogin)
            refresh.sync();
}

void SyncHelper::wakeAtHome() {
    for (const Refresh& refresh : REFRESHES)
        if (refresh.isAfterWaking)
            refresh.sync();
}

// Here `syncAll` comes first, before the entries that only fetch data.
void SyncHelper::fromGameToMain() {
    for (const Refresh& refresh : REFRESHES)
        if (refresh.isAfterLevel)
            refresh.sync();
}
