// Measures saving and loading the data of a player who has played everything. Each save is made within a
// frame, and the login waits for the loading.
#include "app/config/levelConfig.h"
#include "app/game.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/playerInfo.h"
#include "app/models/account/storedMessages.h"
#include "app/models/account/userDefault.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/models.h"
#include "app/models/syncHelper.h"
#include "app/network/replyCheck.h"
#include "app/network/rpcService.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int ITEMS = 5000; // in the bag; the same number has been used
constexpr int KEYS = 500;

// 444 levels, each with a win and a fail record.
void playEverything() {
    const auto play = [](int first, int last) {
        for (int levelId = first; levelId <= last; ++levelId) {
            levelInfo().lose(levelId);
            levelInfo().win(levelId, 3, 50000);
        }
    };
    play(1, NORMAL_LEVEL_ID_END);
    play(HIDE_LEVEL_ID_START, HIDE_LEVEL_ID_END);
    for (ItemLists* const lists : {&playerInfo().record.items, &playerInfo().record.usedItems})
        for (int i = 0; i < ITEMS; ++i) {
            const int itemId = 2020 + i % 20;
            (*lists)[itemId].push_back({.itemId = itemId,
                                        .count = 1,
                                        .createTime = 1'700'000'000 + i,
                                        .objectId = "1700000000_" + std::to_string(i) + "_1"});
        }
    for (int i = 0; i < KEYS; ++i)
        userDefault().set("key " + std::to_string(i), i);
    models().save();
}

class LargePlayer : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override {
        machine = std::make_unique<Engine>(Engine::Settings{.writableFolder = "build/bench"});
        machine->log.setSink([](std::string_view) {});
        quorvella = std::make_unique<Game>();
        models().initFromDisk("");
        if (levelInfo().getMaxPassedLevelId() < NORMAL_LEVEL_ID_END)
            playEverything();
    }
    void TearDown(benchmark::State&) override {
        quorvella.reset();
        machine.reset();
    }

    std::unique_ptr<Engine> machine;

private:
    std::unique_ptr<Game> quorvella;
};

// For comparison with the next one.
BENCHMARK_F(LargePlayer, encodeRecord)(benchmark::State& state) {
    for (auto _ : state)
        benchmark::DoNotOptimize(encode(playerInfo().record));
}

BENCHMARK_F(LargePlayer, saveRecord)(benchmark::State& state) {
    for (auto _ : state) {
        ++playerInfo().record.gold;
        playerInfo().saveToFile();
    }
}

BENCHMARK_F(LargePlayer, saveLevels)(benchmark::State& state) {
    for (int stars = 0; auto _ : state) {
        levelInfo().setStarAwardNum(++stars);
        levelInfo().save();
    }
}

BENCHMARK_F(LargePlayer, saveSettings)(benchmark::State& state) {
    for (int value = 0; auto _ : state) {
        userDefault().set("key 1", ++value);
        userDefault().save();
    }
}

// Reads, checks and takes over the server's answer to a synchronisation, and saves the result.
BENCHMARK_F(LargePlayer, takeAnswer)(benchmark::State& state) {
    RpcService::Question question;
    rpcService().standIn = [&](const RpcService::Question& asked) {
        if (asked.method.requestMsgId == rpc::synchronizeRequest.requestMsgId)
            question = asked;
        else
            asked.answer();
    };
    clientToServerMsg::SynchronizeResponse answer;
    toMessages(playerInfo().record.items, *answer.mutable_items());
    for (const auto& [levelId, detail] : levelInfo().getAllLevelDetail())
        toMessage(detail, *answer.add_basedlevel());
    answer.set_syncresult(static_cast<int>(SyncResult::MERGE_OK));
    const std::string content = answer.SerializeAsString();
    for (auto _ : state) {
        state.PauseTiming();
        question.reply.reset();
        syncHelper().syncAll();
        while (!question.reply) // the disk must hold the record first
            machine->advance(0);
        state.ResumeTiming();
        question.reply->ParseFromString(content);
        benchmark::DoNotOptimize(settleReply(*question.reply));
        question.answer();
    }
}

// Reads the table of levels, which happens at every start.
BENCHMARK_F(LargePlayer, readLevelList)(benchmark::State& state) {
    for (auto _ : state)
        benchmark::DoNotOptimize(LevelConfig().getRow(NORMAL_LEVEL_ID_END));
}

BENCHMARK_F(LargePlayer, logIn)(benchmark::State& state) {
    for (auto _ : state)
        models().initFromDisk("");
}

} // namespace
