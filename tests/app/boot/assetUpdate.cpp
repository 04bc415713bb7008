#include "app/boot/assetUpdate.h"

#include "app/boot/bootloader.h"
#include "engine/files/json.h"
#include "engine/files/signature.h"
#include "engine/network/http.h"
#include "tests/app/gameTest.h"
#include "tests/engine/network/testServer.h"
#include "tools/makeUpdate/bundleMaker.h"

#include <gmock/gmock.h>

#include <chrono>
#include <fstream>
#include <thread>

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using Path = std::filesystem::path;

void lay(const Path& file, const std::string& content) {
    create_directories(file.parent_path());
    std::ofstream(file, std::ios::binary) << content;
}

std::string contentOf(const Path& file) {
    std::ifstream input(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(input), {}};
}

// Three versions of the assets, made by the tool into a folder that a server on this machine gives out, and a
// phone that came with the first.
class AssetUpdateTest : public testing::Test {
protected:
    AssetUpdateTest() {
        layVersion("1.2.5", "first");
        layVersion("1.2.7", "second");
        layVersion("1.3.0", "third");
        makeBundle({folder / "1.2.5", folder / "1.2.7", folder / "server", keys.secretKey});
        makeBundle({folder / "1.2.5", folder / "1.3.0", folder / "server", keys.secretKey});
        makeBundle({folder / "1.2.7", folder / "1.3.0", folder / "server", keys.secretKey});
    }

    void layVersion(const std::string& version, const std::string& text) {
        const Json record{{"releaseVersion", version}, {"updateKey", keys.publicKey}};
        lay(folder / version / "version/version.json", writeJson(record));
        lay(folder / version / "res/text", text);
        lay(folder / version / "res/never changes", "old");
    }

    // What the server gives out, read anew; a test may have damaged it.
    std::map<std::string, TestServer::Reply> replies() const {
        std::map<std::string, TestServer::Reply> all;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder / "server")) {
            if (entry.is_regular_file())
                all["/" + entry.path().lexically_relative(folder / "server").string()] = {
                    TestServer::ok(contentOf(entry.path()))};
        }
        return all;
    }

    TemporaryFolder folder;
    const SigningKeys keys = makeSigningKeys();
};

// The phone, from the start of the game on.
struct PhoneWithGame {
    explicit PhoneWithGame(const TemporaryFolder& folder, const std::string& packaged = "1.2.5")
        : machine({.clock = std::make_unique<ManualClock>(),
                   .assetFolder = folder / packaged,
                   .writableFolder = folder / "player"}) {
        machine.log.setSink([this](std::string_view line) { logLines.emplace_back(line); });
    }

    // Answers how it ended: "success", "failure", or both when it ended twice.
    std::string update(const std::string& target, const std::string& server, bool isLatest = false) {
        std::string end;
        game.assetUpdate.updateAssets({.isLatest = isLatest,
                                       .target = target,
                                       .assetsServer = server,
                                       .onProgress = [&](double percent) { progress.push_back(percent); },
                                       .onSuccess = [&] { end += "success"; },
                                       .onFailure = [&] { end += "failure"; }});
        EXPECT_EQ(end, "");
        waitFor([&] { return !end.empty(); });
        for (int i = 0; i < 600; ++i)
            machine.advance(1.0 / 60);
        EXPECT_FALSE(machine.files.exists(machine.files.writable / "updateDownload"));
        return end;
    }
    // The network takes real time, the game doesn't.
    void waitFor(const std::function<bool()>& isDone) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (!isDone() && std::chrono::steady_clock::now() < end) {
            machine.advance(secondsEach);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    std::string text() { return machine.files.read("text").value_or("none"); }
    std::string version() { return game.bootloader.getVersion().text(); }

    double secondsEach = 1.0 / 600;
    std::vector<double> progress;
    std::vector<std::string> logLines;
    Engine machine;
    Game game;
};

TEST_F(AssetUpdateTest, InstallsStepAfterStepAndKeepsItOverARestart) {
    const TestServer server(replies());
    {
        PhoneWithGame phone(folder);
        EXPECT_EQ(phone.text(), "first");
        EXPECT_EQ(phone.update("1.2.7", server.url("/")), "success");
        EXPECT_EQ(phone.version(), "1.2.7");
        EXPECT_EQ(phone.text(), "second");
        EXPECT_EQ(phone.progress.back(), 100);
        EXPECT_EQ(phone.update("1.3.0", server.url("/"), true), "success");
        EXPECT_EQ(phone.text(), "third");
    }
    PhoneWithGame phone(folder);
    EXPECT_EQ(phone.version(), "1.3.0");
    EXPECT_EQ(phone.text(), "third");
    EXPECT_EQ(phone.machine.files.read("never changes"), "old");
}

TEST_F(AssetUpdateTest, AnythingWrongLeavesTheOldVersionWhole) {
    const std::string zip = "1.2.7to1.3.0.zip", manifest = "1.2.7to1.3.0.project.manifest";
    const Path latest = folder / "server/latest";
    const struct {
        std::string what;
        std::function<void(std::map<std::string, TestServer::Reply>&)> damage;
        std::string logged;
    } cases[] = {
        {"nothing there", [](auto& all) { all.clear(); }, "no manifest"},
        {"no bundle", [&](auto& all) { all.erase("/latest/" + zip); }, "no bundle"},
        {"a manifest that is none", [&](auto& all) { all["/latest/" + manifest] = {TestServer::ok("{")}; },
         "doesn't describe"},
        {"another bundle of the same size",
         [&](auto& all) {
             std::string content = contentOf(latest / zip);
             content[content.size() / 2] ^= 1;
             all["/latest/" + zip] = {TestServer::ok(content)};
         },
         "isn't signed"},
        {"a signature for another step",
         [&](auto& all) {
             std::string text = contentOf(latest / "1.2.5to1.3.0.project.manifest");
             text.replace(text.find("1.2.5to"), 7, "1.2.7to");
             all["/latest/" + manifest] = {TestServer::ok(text)};
             all["/latest/" + zip] = {TestServer::ok(contentOf(latest / "1.2.5to1.3.0.zip"))};
         },
         "isn't signed"},
        {"a bundle that breaks off",
         [&](auto& all) {
             std::string& bytes = all["/latest/" + zip].bytes;
             bytes.resize(bytes.size() - 100);
         },
         "no bundle"},
    };
    {
        const TestServer server(replies());
        EXPECT_EQ(PhoneWithGame(folder).update("1.2.7", server.url("/")), "success");
    }
    for (const auto& [what, damage, logged] : cases) {
        SCOPED_TRACE(what);
        auto all = replies();
        damage(all);
        const TestServer server(all);
        PhoneWithGame phone(folder);
        EXPECT_EQ(phone.update("1.3.0", server.url("/"), true), "failure");
        EXPECT_EQ(phone.version(), "1.2.7");
        EXPECT_EQ(phone.text(), "second");
        EXPECT_THAT(phone.logLines, Contains(AllOf(HasSubstr("The update failed: "), HasSubstr(logged))));
    }
}

} // namespace
