#include "app/models/syncHelper.h"

#include "app/event/eventBus.h"
#include "app/game/levels/levelTable.h"
#include "app/models/account/accountInfo.h"
#include "app/models/account/accountSum.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/playerInfo.h"
#include "app/models/account/playerSync.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
#include "app/models/city/citySync.h"
#include "app/models/days/taskInfoHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/network/rpcService.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <algorithm>
#include <tuple>

using namespace clientToServerMsg;

namespace {

template <typename Response>
ServerLevels levelsOf(const Response& response) {
    ServerLevels levels{.lastStarAwardNum = response.laststarawardnum(),
                        .totalFailNum = response.totalfailnum()};
    for (const commonMessage::LevelDetail& detail : response.basedlevel())
        levels.based.emplace(detail.levelid(), fromMessage(detail));
    return levels;
}

void tellLevels(const LevelSnapshot& snapshot, SynchronizeRequest& request) {
    const LevelProgress& levels = levelInfo().getProgress();
    request.set_totalfailnum(levels.totalFailNum);
    for (const WinRecord& win : levels.wins)
        toMessage(win, *request.add_changedwinlevel());
    for (const auto& [levelId, fail] : levels.fails)
        toMessage(fail, *request.add_changedfaillevel());
    int stars = 0, maxPassed = 0; // also of levels that only a newer game knows
    for (const auto& [levelId, detail] : snapshot.details) {
        stars += detail.star;
        if (levelId < HIDE_LEVEL_ID_START && LevelInfo::isLevelPassed(detail))
            maxPassed = levelId;
    }
    request.set_clientmaxpassedlevelid(maxPassed);
    request.set_clienttotalstar(stars);
}

// Whether the player has won a level or bought something of which the servers don't know yet.
bool isNewsLeft() {
    return !levelInfo().getProgress().wins.empty() || !playerInfo().record.receivedOrders.empty();
}

void takePlayer(const SynchronizeResponse& response, const PlayerRecord& told) {
    PlayerRecord answer;
    answer.agreedSum = {.number = response.sumnumber(),
                        .gold = static_cast<int>(response.gold()),
                        .silver = static_cast<int>(response.silver()),
                        .items = fromMessages(response.items())};
    for (auto& [itemId, units] : answer.agreedSum->items)
        std::ranges::for_each(units, beginDay);
    answer.headImage = response.headimage();
    answer.nickname = response.nickname();
    answer.maxStrength =
        isPossibleMaxStrength(response.maxstrength()) ? response.maxstrength() : told.maxStrength;
    answer.payAmount = static_cast<int>(response.payamount());
    answer.usedCdkeys = fromFlags(response.usedcdkeys());
    PlayerRecord& player = playerInfo().record;
    const int gold = player.gold, silver = player.silver;
    takeOver(player, told, std::move(answer));
    if (player.gold != gold)
        eventBus().dispatch(eventType::update_gold_value, player.gold);
    if (player.silver != silver)
        eventBus().dispatch(eventType::update_silver_value, player.silver);
    eventBus().dispatch(eventType::update_item_count); // another phone may have used or received some
}

} // namespace

// What the server is told, and what the phone had at that moment.
struct SyncHelper::Report {
    SynchronizeRequest message;
    PlayerRecord player;
    LevelSnapshot levels;
};

void SyncHelper::init() {
    starting.stop();
    end(ErrorCode::IO_ERROR);
    syncCount = 0;
    status.reset();
}

void SyncHelper::syncAll(std::function<void(ErrorCode)> callback) {
    callbacks.push_back(std::move(callback));
    if (callbacks.size() == 1)
        start();
}

void SyncHelper::syncWatched(std::function<void(ErrorCode)> callback) {
    constexpr double PATIENCE = 5; // seconds
    const auto hearOnce =
        [waiting = std::make_shared<std::function<void(ErrorCode)>>(std::move(callback))](ErrorCode code) {
            if (const auto heard = std::exchange(*waiting, {}))
                heard(code);
        };
    engine().timers.later(PATIENCE, [=] { hearOnce(ErrorCode::IO_ERROR); });
    syncAll(hearOnce);
}

void SyncHelper::start() {
    ++syncCount;
    starting = engine().timers.nextFrame([this] {
        rpcService().logIn([this](bool isLogined) { isLogined ? report() : end(ErrorCode::IO_ERROR); });
    });
}

void SyncHelper::report() {
    inTime = callbacks.size();
    PlayerRecord& player = playerInfo().record;
    ++player.syncNumber;
    const auto all = std::make_shared<Report>(Report{{}, player, levelInfo().snapshot()});
    tellPlayer(all->player, all->message);
    tellLevels(all->levels, all->message);
    playerInfo().saveToDisk([this, all](bool isSaved) {
        if (isSaved)
            return send(all);
        PlayerRecord& unsaved = playerInfo().record;
        --unsaved.syncNumber;
        if (unsaved.syncNumber > 0 || !unsaved.needServerData)
            return end(ErrorCode::IO_ERROR);
        // The server has never heard of this record. So it can be told of a new player who hasn't done
        // anything yet. Otherwise the owner of a new phone would have to begin at level 1.
        PlayerRecord blank{.nickname = unsaved.nickname, .headImage = unsaved.headImage};
        blank.phone = "blank " + unsaved.phone; // the phone's own id will report what it really has
        blank.agreedSum = sumOf(blank);
        blank.needServerData = true;
        const auto nothing = std::make_shared<Report>(Report{{}, blank, {}});
        tellPlayer(blank, nothing->message);
        send(nothing);
    });
}

void SyncHelper::send(std::shared_ptr<const Report> report) {
    struct Answers {
        int expected = 2;
        int failed = 0;
    };
    const auto count = [this, answers = std::make_shared<Answers>()](ErrorCode code) {
        answers->failed += code == ErrorCode::IO_ERROR;
        if (--answers->expected == 0)
            end(answers->failed == 2 ? ErrorCode::IO_ERROR : ErrorCode::SUCCESS);
    };
    rpcService().act(rpc::synchronizeRequest, report->message, [=, this](const SynchronizeResponse& reply) {
        const bool isAnswer =
            reply.ByteSizeLong() > 0; // one with nothing in it would be an account without gold
        if (isAnswer && errorCodeOf(reply) == ErrorCode::SUCCESS)
            takeReply(reply, *report);
        count(isAnswer ? errorCodeOf(reply) : ErrorCode::IO_ERROR);
    });
    CitySync::sync(true, count);
}

// Screens that show levels are told when others take their place.
void SyncHelper::takeLevels(const ServerLevels& levels, SyncResult result, const LevelSnapshot& told) {
    const auto standing = [] {
        return std::tuple(levelInfo().getMaxPassedLevelId(), levelInfo().getTotalStar(),
                          levelInfo().getLastStarAwardNum());
    };
    const auto before = standing();
    levelInfo().setSyncResponse(levels, result, told);
    if (result == SyncResult::OVERRIDE)
        CitySync::askAgain(); // for the houses that these levels have paid for
    if (standing() == before)
        return;
    taskInfoHelper().markAllCompletedTasks(); // what was done elsewhere is no news
    eventBus().dispatch(eventType::fresh_task_status);
}

void SyncHelper::takeReply(const SynchronizeResponse& reply, const Report& told) {
    takePlayer(reply, told.player);
    const auto result = static_cast<SyncResult>(reply.syncresult());
    if (result == SyncResult::MERGE_FAIL)
        status.reset(new Status{result, ServerLevels(), told.levels});
    else if (result == SyncResult::OVERRIDE && syncCount > 1)
        status.reset(new Status{result, levelsOf(reply), told.levels});
    else {
        takeLevels(levelsOf(reply), result, told.levels);
        status.reset(); // there is no conflict any more
    }
    accountInfo().setSynced();
    if (reply.haslostsum())
        CitySync::askAgain();
    playerInfo().saveToFile();
    if (status)
        conflictFound();
}

void SyncHelper::end(ErrorCode code) {
    const bool isReached = code == ErrorCode::SUCCESS;
    // Whoever came after the report goes on when the servers know also what has happened since.
    if (isReached && callbacks.size() > inTime && isNewsLeft() && !status)
        return start();
    for (const auto& callback : std::exchange(callbacks, {}))
        if (callback)
            guarded([&] { callback(code); });
    if (isReached)
        synchronised();
}

void SyncHelper::restore(std::function<void(bool)> callback) {
    const auto end = [this, callback](const ServerLevels& levels, const LevelSnapshot& told) {
        takeLevels(levels, SyncResult::OVERRIDE, told);
        status.reset();
        callback(true);
    };
    if (!status)
        return callback(false);
    if (status->syncResult == SyncResult::OVERRIDE)
        return end(status->levels, status->told);
    // What was won since the last synchronisation may not be on the disk yet. The next one will report it.
    SynchronizeLevelRequest request;
    for (const auto& [levelId, detail] : status->told.details)
        toMessage(detail, *request.add_clientbasedlevel());
    const auto onReply = [end, callback, told = status->told](const SynchronizeLevelResponse& reply) {
        if (errorCodeOf(reply) == ErrorCode::SUCCESS)
            end(levelsOf(reply), told);
        else
            callback(false);
    };
    rpcService().act(rpc::synchronizeLevelRequest, request, onReply);
}

void SyncHelper::reportPlayer() {
    SyncBaseInfo message;
    message.set_nickname(playerInfo().record.nickname);
    message.set_headimage(playerInfo().record.headImage);
    rpcService().report(rpc::syncBaseInfo, message);
}
