// Versions of the assets as the makers publish them, and a phone that starts the game with one of them.
#pragma once

#include "app/boot/assetUpdate.h"
#include "app/boot/bootloader.h"
#include "app/game.h"
#include "engine/engine.h"
#include "engine/files/json.h"
#include "engine/files/signature.h"
#include "engine/graphics/screen.h"
#include "tests/engine/network/testServer.h"
#include "tests/engine/temporaryFolder.h"
#include "tests/engine/waitUntil.h"
#include "tools/makeUpdate/bundleMaker.h"

#include <gtest/gtest.h>

#include <fstream>

using Path = std::filesystem::path;

inline void lay(const Path& file, const std::string& content) {
    create_directories(file.parent_path());
    std::ofstream(file, std::ios::binary) << content;
}

inline std::string contentOf(const Path& file) {
    std::ifstream input(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(input), {}};
}

// Publishes three versions. The tool makes the steps between them, and a server on this machine offers them.
class PublishedAssets : public testing::Test {
protected:
    using Replies = std::map<std::string, TestServer::Reply>;

    PublishedAssets() {
        layVersion("1.2.5", "first");
        layVersion("1.2.7", "second");
        layVersion("1.3.0", "third");
        makeBundle({folder / "1.2.5", folder / "1.2.7", folder / "server", keys.secretKey});
        makeBundle({folder / "1.2.5", folder / "1.3.0", folder / "server", keys.secretKey});
        makeBundle({folder / "1.2.7", folder / "1.3.0", folder / "server", keys.secretKey});
        lay(folder / "server/updateInfo.json",
            R"({"latestVersion": "1.3.0", "latestMajorVersion": {"1.2": "1.2.7"}, "notSupportedRuntime": ["0.9"]})");
    }

    void layVersion(const std::string& version, const std::string& text) {
        const Json record{{"releaseVersion", version}, {"updateKey", keys.publicKey}};
        lay(folder / version / "version/version.json", writeJson(record));
        lay(folder / version / "res/text", text);
        lay(folder / version / "res/language/english.json", writeJson(Json{{"news", text}}));
        lay(folder / version / "res/config/itemConfig.json",
            writeJson(Json::List{Json{{"id", 1}, {"codename", text}}}));
        lay(folder / version / "res/never changes", "old");
    }

    // The server's replies by address. A test may damage them before it starts the server.
    Replies replies() const {
        Replies all;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder / "server"))
            if (entry.is_regular_file())
                all["/" + entry.path().lexically_relative(folder / "server").string()] = {
                    TestServer::ok(contentOf(entry.path()))};
        return all;
    }

    TemporaryFolder folder;
    const SigningKeys keys = makeSigningKeys();
};

// One run of the game on a phone. The next run finds what it has left on the disk.
struct PhoneWithGame {
    explicit PhoneWithGame(const TemporaryFolder& folder, SystemKind system = SystemKind::OTHER)
        : PhoneWithGame(folder, {.system = system}) {}
    // With a screen, the phone also has all of the game's own assets that aren't published here.
    PhoneWithGame(const TemporaryFolder& folder, Engine::Settings settings)
        : machine(forTest(folder, std::move(settings))) {}

    // The network needs real time, but the game doesn't. So `seconds` pass in each frame until `isDone`.
    void waitFor(const std::function<bool()>& isDone, double seconds = 1.0 / 600) {
        EXPECT_TRUE(waitUntil(isDone, [&] {
            machine.advance(seconds);
            passed += seconds;
        }));
    }
    std::string text() { return machine.files.read("text").value_or("none"); }
    std::string version() { return bootloader().getVersion().text(); }

    double passed = 0;
    std::vector<std::string> logLines;
    Engine machine;
    // A member before the game, which already writes to the log when it starts.
    const bool isReady = prepare();
    Game game;

private:
    static Engine::Settings forTest(const TemporaryFolder& folder, Engine::Settings settings) {
        settings.clock = std::make_unique<ManualClock>();
        settings.assetFolder = folder / "1.2.5";
        settings.writableFolder = folder / "player";
        return settings;
    }
    bool prepare() {
        machine.log.setSink([this](std::string_view line) { logLines.emplace_back(line); });
        if (machine.screen.isDrawn())
            machine.files.searchLast(Files({}, machine.files.writable).assets / "res");
        return true;
    }
};
