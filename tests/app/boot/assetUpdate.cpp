/*
 * Runs whole updates between a game and a server on this machine, and checks the tool that makes
 * the bundles. The base class lays three versions and the bundles between them into a temporary
 * folder. Each phone starts from that folder with 1.2.5 as its package, so one run hands its state
 * to the next only through the disk. The later tests alter the version folders and expect the tool
 * to refuse them, or set the update information by hand to see what the service offers.
 */
#include "app/boot/assetUpdate.h"

#include "tests/app/boot/publishedAssets.h"
#include "tools/makeUpdate/dataCheck.h"

#include <gmock/gmock.h>

using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;

namespace {

struct AssetUpdateTest : PublishedAssets {
    // Returns how the update ended: "success" or "failure", or both if both callbacks were called.
    static std::string update(PhoneWithGame& phone, const std::string& target, const std::string& server,
                              bool isLatest = false) {
        std::string end;
        double progress = 0;
        // The callbacks write to local variables through references, so this method must not
        // return before the update has ended.
        assetUpdate().updateAssets({.isLatest = isLatest,
                                    .target = target,
                                    .assetsServer = server,
                                    .onProgress = [&](double percent) { progress = percent; },
                                    .onSuccess = [&] { end += "success"; },
                                    .onFailure = [&] { end += "failure"; }});
        // Neither callback may run inside the call itself. The end comes in a later frame.
        EXPECT_EQ(end, "");
        phone.waitFor([&] { return !end.empty(); });
        // Another ten seconds of game time, 600 frames of 1/60, give a wrong second callback the
        // chance to show up in `end` while that still exists.
        for (int i = 0; i < 600; ++i)
            phone.machine.advance(1.0 / 60);
        EXPECT_FALSE(phone.machine.files.exists(phone.machine.files.writable / "updateDownload"));
        // Only a success must have reached 100 percent. A failure may stop anywhere.
        EXPECT_TRUE(end != "success" || progress == 100);
        return end;
    }
};

TEST_F(AssetUpdateTest, InstallsStepAfterStepAndKeepsItOverARestart) {
    const TestServer server(replies());
    {
        PhoneWithGame phone(folder);
        EXPECT_EQ(phone.text(), "first");
        EXPECT_EQ(update(phone, "1.2.7", server.url("/")), "success");
        EXPECT_EQ(phone.version(), "1.2.7");
        EXPECT_EQ(phone.text(), "second");
        EXPECT_EQ(update(phone, "1.3.0", server.url("/"), true), "success");
        EXPECT_EQ(phone.text(), "third");
    }
    // The first phone is gone by now. Its package is still 1.2.5, so version 1.3.0 can only come
    // from what the updates left in the player's folder.
    PhoneWithGame phone(folder);
    EXPECT_EQ(phone.version(), "1.3.0");
    EXPECT_EQ(phone.text(), "third");
    // This file is the same in each version and must still be found after two steps.
    EXPECT_EQ(phone.machine.files.read("never changes"), "old");
}

TEST_F(AssetUpdateTest, WhoAsksAgainHearsTheEnd) {
    const TestServer server(replies());
    PhoneWithGame phone(folder);
    // The window that asks has closed meanwhile.
    assetUpdate().updateAssets({.target = "1.2.7",
                                .assetsServer = server.url("/"),
                                .onSuccess = [] { ADD_FAILURE(); },
                                .onFailure = [] { ADD_FAILURE(); }});
    // One frame lets the first request get under way, so that the second one meets a running
    // update. The callbacks of the first fail the test if they are ever called.
    phone.machine.advance(1.0 / 60);
    EXPECT_EQ(update(phone, "1.2.7", server.url("/")), "success");
}

TEST_F(AssetUpdateTest, WhatAKilledUpdateLeftGoesAtTheNextStart) {
    // Stands for a download that was being unpacked when the game was killed. Starting the game is
    // enough to remove it.
    lay(folder / "player/updateDownload/new/res/text", "torn");
    const PhoneWithGame phone(folder);
    EXPECT_FALSE(std::filesystem::exists(folder / "player/updateDownload"));
}

TEST_F(AssetUpdateTest, AnythingWrongLeavesTheOldVersionWhole) {
    const std::string zip = "1.2.7to1.3.0.zip", manifest = "1.2.7to1.3.0.project.manifest";
    const Path latest = folder / "server/latest";
    // Each row damages a fresh copy of the server's replies and names a part of the log line that
    // must tell the reason.
    const struct {
        std::string what;
        std::function<void(Replies&)> damage;
        std::string logged;
    } cases[] = {
        {"nothing there", [](auto& all) { all.clear(); }, "no manifest"},
        {"no bundle", [&](auto& all) { all.erase("/latest/" + zip); }, "no bundle"},
        {"a manifest that is none", [&](auto& all) { all["/latest/" + manifest] = {TestServer::ok("{")}; },
         "doesn't describe"},
        {"another bundle of the same size",
         [&](auto& all) {
             std::string content = contentOf(latest / zip);
             // Flipping one bit keeps the length, so the size in the manifest still fits and only
             // the signature can tell the difference.
             content[content.size() / 2] ^= 1;
             all["/latest/" + zip] = {TestServer::ok(content)};
         },
         "isn't signed"},
        {"a signature for another step",
         [&](auto& all) {
             std::string text = contentOf(latest / "1.2.5to1.3.0.project.manifest");
             // Both texts have seven characters, and only the name of the step changes. The
             // signature and the bundle are genuine and fit each other, but they were made for the
             // step from 1.2.5. As the signed text begins with the step, it doesn't hold for
             // 1.2.7.
             text.replace(text.find("1.2.5to"), 7, "1.2.7to");
             all["/latest/" + manifest] = {TestServer::ok(text)};
             all["/latest/" + zip] = {TestServer::ok(contentOf(latest / "1.2.5to1.3.0.zip"))};
         },
         "isn't signed"},
        {"a signed bundle that holds another version",
         [&](auto& all) {
             const Path other = latest / "1.2.5to1.2.7.zip";
             // This signature is right for the step and for the bytes, so the update gets past
             // that check. What gives the bundle away is its content, which is version 1.2.7
             // instead of 1.3.0.
             const std::string signature = sign("1.2.7to1.3.0 " + fileDigest(other), keys.secretKey);
             const Json entry{{"fileSize", file_size(other)}, {"signature", signature}};
             all["/latest/" + manifest] = {TestServer::ok(writeJson(Json{{"assets", Json{{zip, entry}}}}))};
             all["/latest/" + zip] = {TestServer::ok(contentOf(other))};
         },
         "another version than 1.3.0"},
        {"a bundle that breaks off",
         [&](auto& all) {
             // The reply is shortened after it was built, unlike above, where a new reply is built
             // around the changed content. The manifest stays intact.
             std::string& bytes = all["/latest/" + zip].bytes;
             bytes.resize(bytes.size() - 100);
         },
         "no bundle"},
    };
    {
        // Brings the disk to 1.2.7 first, so that each failure below has an installed update to
        // lose and not just the package.
        const TestServer server(replies());
        PhoneWithGame phone(folder);
        EXPECT_EQ(update(phone, "1.2.7", server.url("/")), "success");
    }
    for (const auto& [what, damage, logged] : cases) {
        SCOPED_TRACE(what);
        auto all = replies();
        damage(all);
        const TestServer server(all);
        // The disk isn't reset between the rows, so each new phone also shows that the failure
        // before it left 1.2.7 able to start.
        PhoneWithGame phone(folder);
        EXPECT_EQ(update(phone, "1.3.0", server.url("/"), true), "failure");
        EXPECT_EQ(phone.version(), "1.2.7");
        EXPECT_EQ(phone.text(), "second");
        // Without the reason, a row could pass because of some other failure than the one it sets
        // up.
        EXPECT_THAT(phone.logLines, Contains(AllOf(HasSubstr("The update failed: "), HasSubstr(logged))));
    }
}

TEST_F(AssetUpdateTest, ABundleIsOnlyMadeWithTheKeyThatPhonesKnow) {
    // One key is well formed but belongs to another pair than the public key in the versions, the
    // other is no key at all. The separate server folder matters, because in the usual one this
    // step exists already and would be refused for that.
    for (const std::string& key : {makeSigningKeys().secretKey, std::string("no key")})
        EXPECT_THROW(makeBundle({folder / "1.2.5", folder / "1.3.0", folder / "other server", key}),
                     std::runtime_error);
}

TEST_F(AssetUpdateTest, ABundleNeverTakesTheServersAway) {
    const auto layServers = [&](const char* version, const char* address) {
        lay(folder / version / "version/env.json", writeJson(Json{{"assetsServer", address}}));
    };
    const BundleOrder order{folder / "1.2.5", folder / "1.3.0", folder / "other server", keys.secretKey};
    layServers("1.2.5", "https://old/");
    layServers("1.3.0", "");
    // The old version names a server and the new one names none, so players who took this update
    // would have nowhere to ask for the next. Moving to another address, as below, is allowed.
    EXPECT_THROW(makeBundle(order), std::runtime_error);
    layServers("1.3.0", "https://new/");
    EXPECT_NO_THROW(makeBundle(order));
}

// Whoever has a version is only sent what has changed since.
TEST_F(AssetUpdateTest, AVersionNeverMeansOtherFilesThanBefore) {
    // Returns the tool's reason for refusing, or an empty text if the bundle was made. It works in
    // the server folder that already holds the bundles of the base class.
    const auto whyNot = [this](const char* from, const char* target) -> std::string {
        try {
            makeBundle({folder / from, folder / target, folder / "server", keys.secretKey});
            return "";
        } catch (const std::runtime_error& error) {
            return error.what();
        }
    };
    layVersion("1.3.1", "fourth");
    EXPECT_EQ(whyNot("1.2.7", "1.3.1"), "");
    EXPECT_THAT(whyNot("1.2.7", "1.3.1"), HasSubstr("made already"));
    EXPECT_EQ(whyNot("1.3.0", "1.3.1"), "") << "each version still in use needs a bundle of its own";
    // Version 1.3.1 has been published by now, so its files are settled. The changed text is
    // noticed when 1.3.1 is the target of a new step, and below also when it is the version that a
    // step starts from.
    lay(folder / "1.3.1/res/text", "mended");
    EXPECT_THAT(whyNot("1.2.5", "1.3.1"), HasSubstr("other files as version 1.3.1"));
    layVersion("1.3.2", "fifth");
    EXPECT_THAT(whyNot("1.3.1", "1.3.2"), HasSubstr("other files as version 1.3.1"));
}

TEST_F(AssetUpdateTest, AnUpdateFitsTheProgramThatPlayersHave) {
    const auto layProgram = [this](const char* assets, const char* program, const char* levels) {
        lay(folder / assets / "version/program", program);
        lay(folder / assets / "res/config/levelConfig.json", levels);
    };
    constexpr auto LEVELS = R"({"levels": [5, 6], "hideLevels": [7]})";
    // Players have program "1" with two levels and one hidden level. The second row passes because
    // only the numbers of levels count, not their order or ids. The third has three levels and is
    // refused, although its assets and the tool agree on program "2". The last differs from the
    // others in that only the tool is of another program.
    const struct {
        const char* program;
        const char* levels;
        const char* ownProgram;
        const char* fault;
    } cases[] = {
        {"1", LEVELS, "1", ""},
        {"1", R"({"levels": [6, 5], "hideLevels": [8]})", "1", ""},
        {"2", R"({"levels": [5, 6, 8], "hideLevels": [7]})", "2", "3 levels need a new program"},
        {"2", R"({"levels": [5, 6], "hideLevels": [7, 8]})", "2", "2 hidden levels need a new program"},
        {"2", LEVELS, "2", "another program than players have"},
        {"1", LEVELS, "2", "This tool belongs to another program"},
    };
    layProgram("1.2.5", "1", LEVELS);
    for (const auto& [program, levels, ownProgram, fault] : cases) {
        layProgram("1.3.0", program, levels);
        layProgram("tool", ownProgram, LEVELS);
        std::string told;
        try {
            requireSameProgram({.oldAssets = folder / "1.2.5", .newAssets = folder / "1.3.0"},
                               folder / "tool");
        } catch (const std::runtime_error& error) {
            told = error.what();
        }
        EXPECT_THAT(told, HasSubstr(fault));
        // Any text contains an empty one, so the check above can't fail in rows that expect no
        // fault. This one makes sure that nothing was thrown there.
        EXPECT_EQ(told.empty(), std::string_view(fault).empty()) << told;
    }
}

TEST_F(AssetUpdateTest, MistakesInDataFilesAreFoundWithTheirLines) {
    const struct {
        const char* file;
        const char* content;
        const char* fault;
    } cases[] = {
        {"res/language/chinese.json", "{\"yes\": \"1\"\n\"no\": \"2\"}", "language/chinese.json: line 2"},
        {"res/config/giftConfig.json", "{\n\"newbieFirstGift\": [\n}", "config/giftConfig.json:3"},
        {"res/config/buyitemConfig.json", "[{\"id\": 1,\n\"nme\": \"\"}]", "config/buyitemConfig.json:2"},
        {"res/config/itemLock.json", "[{\"codename\": \"third\"}]", "should hold 3 items"},
        {"res/ui/new.layout.json", "{\"parts\": {\"a\": {\n\"sprit\": \"\"}}}", "ui/new.layout.json:2"},
    };
    for (const auto& [file, content, fault] : cases) {
        lay(folder / "1.3.0" / file, content);
        // Exactly one fault is expected. Damage from earlier rows stays in the folder but doesn't
        // count, because only the given file is checked.
        EXPECT_THAT(checkData(folder / "1.3.0", {file}), testing::ElementsAre(HasSubstr(fault)));
    }
}

TEST_F(AssetUpdateTest, AnItemKeepsItsId) {
    // Lays the item table of the old and the new version and returns the faults found between
    // them. New items and another order are fine, but an id may neither vanish nor pass to another
    // codename.
    const auto faults = [this](const char* before, const char* after) {
        lay(folder / "1.2.5/res/config/itemConfig.json", before);
        lay(folder / "1.3.0/res/config/itemConfig.json", after);
        return checkItemIds(folder / "1.2.5", folder / "1.3.0");
    };
    constexpr auto HAMMER = R"([{"id": 2020, "codename": "muChui"}])";
    EXPECT_THAT(faults(HAMMER, R"([{"id": 2021, "codename": "new"}, {"id": 2020, "codename": "muChui"}])"),
                testing::IsEmpty());
    EXPECT_THAT(faults(HAMMER, R"([{"id": 2021, "codename": "muChui"}])"),
                testing::ElementsAre(HasSubstr("its id 2020 is gone")));
    EXPECT_THAT(faults(HAMMER, R"([{"id": 2020, "codename": "new"}])"),
                testing::ElementsAre(HasSubstr("now belongs to \"new\"")));
}

TEST_F(AssetUpdateTest, OffersWhatIsNewerThanAPatch) {
    PhoneWithGame phone(folder);
    AssetUpdate& update = assetUpdate();
    EXPECT_FALSE(update.isFoundLatestVersion());
    // The game runs 1.2.5. A change in the last number alone isn't offered, so 1.2.9 is not, but
    // 1.3.0 is. The numbers are compared as numbers: 1.10.0 is newer because 10 is more than 2,
    // although as text it would come first.
    const struct {
        std::string latest;
        bool isOffered;
    } cases[] = {{"1.2.9", false}, {"1.3.0", true},  {"1.10.0", true},
                 {"2.0.0", true},  {"0.9.9", false}, {"new", false}};
    for (const auto& [latest, isOffered] : cases) {
        update.updateInfo = UpdateInfo{.latestVersion = latest};
        EXPECT_EQ(update.isFoundLatestVersion(), isOffered) << latest;
    }
    // After a failed update the same version isn't offered again, even though it is newer.
    update.updateInfo = UpdateInfo{.latestVersion = "1.3.0", .updateFailed = true};
    EXPECT_FALSE(update.isFoundLatestVersion());
}

TEST_F(AssetUpdateTest, AsksForTheSizeUntilItIsKnown) {
    const Replies all = replies();
    PhoneWithGame phone(folder);
    AssetUpdate& update = assetUpdate();
    update.updateInfo = UpdateInfo{.latestVersion = "1.3.0"};
    const auto ask = [&](const std::string& address) {
        // Empty until the callback has run, which keeps "no answer yet" apart from an answer of 0
        // bytes.
        std::optional<uint64_t> size;
        update.requestLatestVersionInfo(address, [&](const std::string& version, uint64_t bytes) {
            EXPECT_EQ(version, "1.3.0");
            size = bytes;
        });
        phone.waitFor([&] { return size.has_value(); });
        return size;
    };
    // No server answers here, so the size is told as 0. That 0 must not be remembered, or the next
    // request would never learn the real size.
    EXPECT_EQ(ask("http://127.0.0.1:1/"), 0u);
    const auto size = file_size(folder / "server/latest/1.2.5to1.3.0.zip");
    {
        const TestServer server(all);
        EXPECT_EQ(ask(server.url("/")), size);
    }
    // The server is gone again, so this size can only be the one remembered from the request
    // before.
    EXPECT_EQ(ask("http://127.0.0.1:1/"), size);
}

} // namespace
