// Runs the game's servers within the test, and phones that are connected to them.
#pragma once

#include "app/boot/environment.h"
#include "app/game.h"
#include "app/models/account/accountInfo.h"
#include "app/models/account/playerInfo.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/syncHelper.h"
#include "app/network/rpcService.h"
#include "app/scenes/login/loginLogic.h"
#include "engine/engine.h"
#include "engine/files/json.h"
#include "tests/engine/temporaryFolder.h"
#include "tests/engine/waitUntil.h"
#include "tools/servers/gameServers.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>
#include <mutex>

// One run of the game on a phone. The next run finds what it has left on the disk.
struct OnlinePhone {
    // Phones get the same device code unless a test passes its own, so phones in different folders
    // can meet the same guest. The ports come from the running servers, so these must exist first.
    OnlinePhone(const std::filesystem::path& folder, const GameServers& servers,
                const std::string& assets = "", const std::string& deviceCode = "secretDeviceCode")
        : OnlinePhone(folder,
                      Json{{"fakeMobileCode", deviceCode},
                           {"gsinfoIp", "127.0.0.1"},
                           {"gsinfoPort", servers.loginPort()},
                           {"gcExternalWebPort", servers.webPort()}},
                      assets) {}
    // The environment file is written while the argument for `machine` is made, so it is on the
    // disk before the engine and then the game start.
    OnlinePhone(const std::filesystem::path& folder, const Json& environment, const std::string& assets = "")
        : machine({.clock = std::make_unique<ManualClock>(),
                   .assetFolder = assets,
                   .writableFolder = withEnvironment(folder, environment)}) {
        // The sink is set after the engine and the game are built, so lines logged while they
        // start aren't collected.
        machine.log.setSink([this](std::string_view line) { logLines.emplace_back(line); });
    }

    void logIn(const std::string& socialId = "") { loginLogic().letIn(socialId); }

    // The network needs real time, but hardly any time passes in the game meanwhile.
    bool waitFor(const std::function<bool()>& isDone, double seconds = 0) {
        // With 0 seconds, the game still runs a step at each poll and can handle what has arrived,
        // but its time stands still.
        return waitUntil(isDone, [&] { machine.advance(seconds); });
    }
    void seconds(double time) {
        // Time passes in frames of a sixtieth of a second, so 0.5 gives 30 steps. A fraction of a
        // frame is rounded up to a whole one.
        for (int i = 0; i < time * 60; ++i)
            machine.advance(1.0 / 60);
    }
    ErrorCode sync() {
        std::optional<ErrorCode> end;
        syncHelper().syncAll([&](ErrorCode code) { end = code; });
        // If no answer comes in time, the test is marked as failed but goes on, with IO_ERROR as
        // the result.
        EXPECT_TRUE(waitFor([&] { return end.has_value(); }));
        return end.value_or(ErrorCode::IO_ERROR);
    }

    // Declared before `machine`, so that it is destroyed later and the log's sink has somewhere to
    // write until the end.
    std::vector<std::string> logLines;
    Engine machine;
    Game game;

private:
    static std::string withEnvironment(const std::filesystem::path& folder, const Json& environment) {
        create_directories(folder);
        // The stream is a temporary that closes at the end of this statement, so the file is
        // complete when the folder is returned.
        std::ofstream(folder / "env.json") << writeJson(environment);
        return folder;
    }
};

// Starts servers for the test and records what they hear. A test that changes `settings` has to
// build the servers again, and these find the earlier accounts in the same place unless the test
// removes them.
class OnlineTest : public testing::Test {
protected:
    // The methods that were called on the servers, by name.
    std::vector<std::string> heard() const {
        const std::lock_guard lock(mutex);
        std::vector<std::string> names;
        for (const auto& [name, content] : messages)
            names.push_back(name);
        return names;
    }
    // The contents of all messages for this method.
    std::vector<std::string> heard(std::string_view method) const {
        const std::lock_guard lock(mutex);
        std::vector<std::string> contents;
        for (const auto& [name, content] : messages)
            if (name == method)
                contents.push_back(content);
        return contents;
    }

    TemporaryFolder folder;
    mutable std::mutex mutex; // protects `messages`
    std::vector<std::pair<std::string, std::string>> messages;
    GameServers::Settings settings{.accounts = folder / "accounts",
                                   .hear = [this](std::string_view name, const std::string& content) {
                                       const std::lock_guard lock(mutex);
                                       messages.emplace_back(name, content);
                                   }};
    // Declared last and so destroyed first, while the mutex and the messages that `hear` uses
    // still exist.
    std::unique_ptr<GameServers> servers = std::make_unique<GameServers>(settings);
};
