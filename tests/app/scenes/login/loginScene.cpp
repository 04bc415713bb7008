/*
 * Starts the whole app and plays the way from the login screen into the game. In the first tests
 * the phone's login calls are collected, so a test can answer them when it wants, and one test
 * records what the app tells its servers. The later ones run a local update server and check which
 * files, texts and settings are in use once the login is offered. Disk, server address and phone
 * functions have to be ready before startUp(); after it, frames pass until the awaited part or
 * scene appears.
 */
#include "app/scenes/login/loginScene.h"

#include "app/boot/assetUpdate.h"
#include "app/boot/gameMode.h"
#include "app/config/buyitemConfig.h"
#include "app/config/itemConfig.h"
#include "app/language/languageConfig.h"
#include "app/models/account/accountInfo.h"
#include "app/models/account/playerInfo.h"
#include "app/models/account/userDefault.h"
#include "app/models/city/diaryProgress.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/models.h"
#include "app/network/rpcService.h"
#include "app/scenes/game/gameScene.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"
#include "app/startUp.h"
#include "app/stat/statService.h"
#include "app/ui/panels/exitGameUI.h"
#include "app/utils/commonUtil.h"
#include "engine/files/store.h"
#include "engine/layout/part.h"
#include "engine/phone/phone.h"
#include "engine/text/label.h"
#include "tests/app/boot/publishedAssets.h"
#include "tests/app/gameTest.h"
#include "tests/app/ui/windowTest.h"
#include "tests/engine/waitUntil.h"

#include <fmt/format.h>
#include <gmock/gmock.h>
#include <google/protobuf/text_format.h>

#include <regex>

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

template <typename Part = Node>
Part& onScreen(std::string_view name) {
    // Needs the login scene to be the current one: the lookup starts at its "loginUI" and goes
    // down from "panel".
    return part<Part>(*sceneManager().getCurrentScene()->rootView->child("loginUI"),
                      "panel/" + std::string(name));
}

bool isLoginOffered() {
    // The guest's button stands for the whole offer. It is hidden while an update is going on and
    // again once the guest has tapped it.
    return onScreen("Node_1/playBtn_guest").isVisible();
}

void tap(std::string_view button) {
    ::tap(onScreen(button));
}

// ---- The way in, on the packaged screen ----

class LoginTest : public GameTest {
protected:
    explicit LoginTest(SystemKind system = SystemKind::ANDROID) : GameTest(system) {
        // The call is kept rather than answered, so that a test can reply late, several times or
        // not at all.
        machine.phone.define("login", [this](const Phone::Call& call) { logins.push_back(call); });
        machine.phone.define("exitGame", [this](const Phone::Call&) { notes.push_back("exit"); });
    }
    void start() {
        startUp();
        // After these two frames the login is offered in the tests below; before them, even the
        // back key has no effect.
        frames(2);
    }
    bool isIn() const { return sceneManager().currentModulePath() != LoginScene::modulePath; }
    void waitUntilIn() { // until other threads have loaded the first level
        ASSERT_TRUE(waitUntil([this] { return isIn(); }, [this] { frames(1); }));
    }

    std::vector<Phone::Call> logins;
};

TEST_F(LoginTest, AGuestTapsAndIsIn) {
    start();
    EXPECT_TRUE(isLoginOffered());
    EXPECT_FALSE(onScreen("checkForUpdateTip").isVisible());
    EXPECT_THAT(logLines, Not(Contains(HasSubstr("no part"))));
    EXPECT_THAT(logLines, Not(Contains(HasSubstr("no picture"))));
    tap("Node_1/playBtn_guest");
    EXPECT_FALSE(isLoginOffered());
    EXPECT_TRUE(onScreen("Node_1/loadingTip").isVisible());
    EXPECT_FALSE(isIn());
    machine.notices.spaceKey(); // has no effect yet
    waitUntilIn();
    ASSERT_TRUE(GameScene::running()) << "a new player begins with a level, not at home";
    EXPECT_EQ(playerInfo().getCurrentLevelId(), 1);
    EXPECT_TRUE(models().isLoaded());
    // English shows that the space key pressed during loading wasn't kept for later. Now the same
    // key switches to Chinese.
    EXPECT_EQ(languageConfig().getLanguage(), LanguageType::ENGLISH);
    machine.notices.spaceKey();
    EXPECT_EQ(languageConfig().getLanguage(), LanguageType::CHINESE);
}

// All that a phone tells its servers, in this order. What begins with "!" gets no answer. NOW is the time,
// and ID any phone's own id.
constexpr auto TOLD = R"(
!sendGameResume {
    data { logtime: NOW runtimeVersion: desktop deviceModel: unknown networkType: invalid } }
logSynchronize { version: 1.0.0 pfType: 1
    logExitLevel { levelId: 1 failNumBefore: 6 gameResult: 3 score: 900 star: 2 remainStep: 7
    remainGoal { goalType: 4 goalNum: 5 } logtime: NOW skillValue: 1 } }
logSynchronize { version: 1.0.0 pfType: 1
    logGameResumes { logtime: NOW runtimeVersion: desktop deviceModel: unknown networkType: invalid } }
synchronizeRequest { silver: 50000 headImage: 2 needServerData: true
    changedWinLevel { levelId: 1 toStar: 3 highScore: 5000 time: NOW } clientMaxPassedLevelId: 1 clientTotalStar: 3 phone: ID number: 1
    agreedSum { silver: 50000 } maxStrength: 25
    formerReports { silver: 50000 phone: ID
    agreedSum { silver: 50000 } changeTime: NOW } }
synchronizeCityInfoRequest { needServerData: true }
getStoreInfo { placeholder: 1 }
getNewbieGiftInfoRequest {
    info { } }
getPushGiftRequest { giftType: 1 }
getPushGiftSellRequest { placeholder: 1 }
getTaskListRequest { placeholder: 1 }
getSigninInfo2Requeset { placeholder: 1 }
getMailRequest { placeholder: 1 }
receiveStrengthInfoRequest { placeholder: 1 }
ping { clientTime: NOW }
getFriendInfo { placeholder: 1 }
!syncBaseInfo { headImage: 2 }

The phone sleeps, and wakes at home.
!sendGameResume {
    data { logtime: NOW runtimeVersion: desktop deviceModel: unknown networkType: invalid } }
logSynchronize { version: 1.0.0 pfType: 1
    logGamePauses { logtime: NOW } }
logSynchronize { version: 1.0.0 pfType: 1
    logGameResumes { logtime: NOW runtimeVersion: desktop deviceModel: unknown networkType: invalid } }
ping { }
getStoreInfo { placeholder: 1 }
getTaskListRequest { placeholder: 1 }
getSigninInfo2Requeset { placeholder: 1 }
getMailRequest { placeholder: 1 }
receiveStrengthInfoRequest { placeholder: 1 }
ping { clientTime: NOW })";

// Without a network, the player has left the first level and then won it, so the home screen comes first.
// When the phone wakes there, it asks again for what may have changed.
TEST_F(LoginTest, WhatThePhoneTellsFromTheFirstTapToTheNextWakingIsAsStored) {
    models().initFromDisk("");
    playerInfo().record.headImage = 2; // otherwise a random one
    levelInfo().win(1, 3, 5000);
    statService().log(LogExitLevel{.levelId = 1,
                                   .failNumBefore = 6,
                                   .gameResult = GameResult::ESCAPE,
                                   .score = 900,
                                   .star = 2,
                                   .remainStep = 7,
                                   .remainGoal = {{GoalType::SNOW, 5}}});
    // startUp() finds the win and the log entry on the disk, so they have to be saved before it.
    models().save();
    std::string told;
    // Writes down the questions in the order they are asked and answers at once those that expect
    // a reply, so that the app goes on to its next one.
    rpcService().standIn = [&told](const RpcService::Question& question) {
        std::string content;
        google::protobuf::TextFormat::Printer printer;
        printer.SetSingleLineMode(true);
        printer.PrintToString(*question.request, &content);
        told += fmt::format("\n{}{} {{ {}}}", question.reply ? "" : "!", question.method.name, content);
        if (question.reply)
            question.answer();
    };
    const auto pass = [this](double time) {
        for (int frame = 0; frame < time * 60; ++frame) {
            machine.files.finish(machine.files.writable); // some messages wait for the disk
            frames(1);
        }
    };
    start();
    tap("Node_1/playBtn_guest");
    pass(3);
    ASSERT_TRUE(isIn());
    told += "\n\nThe phone sleeps, and wakes at home.";
    machine.notices.wentToBackground();
    pass(1);
    machine.notices.cameToForeground();
    pass(1);
    // The order matters: an id is recognised by its quotes, so it is replaced before the quotes
    // are dropped, and `phone: "0123456789abcdef"` becomes `phone: ID`. The last pattern needs a
    // space before the name, so it breaks the line before a nested message but not before the
    // question itself. A time has to begin with 17000000, which covers 100 seconds of the test's
    // clock.
    for (const auto& [found, shown] : {std::pair(R"(17000000\d\d)", "NOW"),
                                       {R"("[0-9a-f]{16}")", "ID"},
                                       {"\"", ""},
                                       {R"( (\w+ \{))", "\n    $1"}}) // long lines are hard to compare
        told = std::regex_replace(told, std::regex(found), shown);
    EXPECT_EQ(TOLD, told)
        << "If this change is meant, store it in TOLD: the lines with a plus, without those with a minus. "
           "The servers must understand phones that tell either.";
}

TEST_F(LoginTest, DebugShowsAgainWhatNormallyComesOnce) {
    models().initFromDisk("");
    // The disk says that the first play is over, so it takes debug to bring the level up again.
    userDefault().set("isFirstPlay_0", false);
    models().save();
    gameMode().debug = true;
    start();
    tap("Node_1/playBtn_guest");
    waitUntilIn();
    EXPECT_TRUE(GameScene::running());
    for (int times = 1; times <= 2; ++times)
        EXPECT_TRUE(checkNewBranchRecord(1, 1, 2));
}

TEST_F(LoginTest, ASocialAccountIsRememberedOnceItAnswered) {
    start();
    tap("Node_1/playBtn_faceBook");
    ASSERT_EQ(logins.size(), 1u);
    // No text, broken JSON, a refusal with an id, and a success without one: after these the login
    // has to stay open for the good answer below.
    for (const auto* refusal :
         {"", "{", R"({"result": 0, "data": {"sdkUserId": "17"}})", R"({"result": 1, "data": {}})"})
        logins[0].reply(refusal);
    frames(2);
    EXPECT_TRUE(isLoginOffered());
    // Far above 2^53, where a double can't hold odd numbers: read as a double, this id would end
    // in 936 instead of 931. It has to get from the JSON to text as an integer.
    logins[0].reply(
        R"({"result": 1, "data": {"sdkUserId": 90071992547409931}})"); // some phones tell a number
    waitUntilIn();
    EXPECT_EQ(accountInfo().getFacebookId(), "90071992547409931");

    sceneManager().destroyCurrentScene();
    // There is no tap this time, so getting in shows that the account was stored.
    start(); // logs in without asking the player
    waitUntilIn();
}

TEST_F(LoginTest, ALateSocialAnswerChangesNothing) {
    start();
    tap("Node_1/playBtn_faceBook");
    tap("Node_1/playBtn_guest");
    logins[0].reply(R"({"result": 1, "data": {"sdkUserId": "17"}})");
    frames(2);
    logins[0].reply(R"({"result": 1, "data": {"sdkUserId": "17"}})");
    frames(2);
    EXPECT_EQ(accountInfo().getFacebookId(), "");
    EXPECT_FALSE(machine.deviceStore.has("defaultFacebookId"));
    // One login leaves this line once. Had a late answer started another, it would be there twice.
    EXPECT_EQ(std::count(logLines.begin(), logLines.end(), "now get channelId..."), 1);
}

TEST_F(LoginTest, TheBackKeyLeavesOnceTheLoginIsOffered) {
    startUp();
    // No frame has passed yet and the login isn't offered, so the key must not close the game.
    machine.notices.backKey();
    EXPECT_THAT(notes, ElementsAre());
    frames(2);
    machine.notices.backKey();
    EXPECT_THAT(notes, ElementsAre("exit"));
}

struct DesktopLoginTest : LoginTest {
    DesktopLoginTest() : LoginTest(SystemKind::OTHER) {}
};

TEST_F(DesktopLoginTest, ADeveloperLogsInWithoutAPhone) {
    start();
    tap("Node_1/playBtn_faceBook");
    waitUntilIn();
    EXPECT_EQ(accountInfo().getFacebookId(), "development");
    EXPECT_EQ(machine.deviceStore["defaultFacebookId"].text(),
              "development"); // the next start won't ask again
    EXPECT_TRUE(logins.empty());
}

// ---- With an update server ----

class LoginWithUpdatesTest : public PublishedAssets {
protected:
    void setServer(const std::string& address) {
        // Has to be written before startUp(), as the game takes the address from this file. It
        // replaces the former content.
        lay(folder / "player/env.json", writeJson(Json{{"assetsServer", address}}));
    }
};

TEST_F(LoginWithUpdatesTest, InstallsWhatTheServerAsksForAndGoesOn) {
    // Declared before the phone and so destroyed after it: the server still answers while the game
    // shuts down.
    const TestServer server(replies());
    setServer(server.url("/"));
    PhoneWithGame phone(folder);
    startUp();
    EXPECT_TRUE(onScreen("checkForUpdateTip").isVisible());
    // The login is held back until the update is in place, so the version and texts below have to
    // be the new ones.
    phone.waitFor(isLoginOffered);
    EXPECT_TRUE(isLoginOffered());
    EXPECT_EQ(phone.version(), "1.2.7");
    EXPECT_EQ(phone.text(), "second");
    EXPECT_EQ(getStr("news"), "second");
    EXPECT_EQ(itemConfig().idEnum("second"), 1);
    EXPECT_TRUE(assetUpdate().isFoundLatestVersion());
}

// Letters become larger when a font counts fewer units for the same height.
std::string withLargerLetters(std::string font) {
    // Reads a big-endian number, as fonts store them. The cast keeps bytes above 127 from turning
    // negative where char is signed.
    const auto number = [&](size_t place, int bytes) {
        size_t value = 0;
        for (int i = 0; i < bytes; ++i)
            value = value << 8 | static_cast<uint8_t>(font[place + static_cast<size_t>(i)]);
        return value;
    };
    // The number of tables stands at byte 4, and their records of 16 bytes begin at byte 12.
    // Searching from there finds the tag of the head table.
    const size_t tables = number(4, 2), entry = font.find("head", 12);
    EXPECT_LT(entry, 12 + 16 * tables);
    // A record holds its table's offset at byte 8, and the head table its units per em at byte 18.
    const size_t units = number(entry + 8, 4) + 18;
    // For example, 1000 units become 800, and a letter of 500 units grows from 1/2 to 5/8 of the
    // height.
    const size_t fewer = number(units, 2) * 4 / 5;
    font[units] = static_cast<char>(fewer >> 8);
    font[units + 1] = static_cast<char>(fewer & 0xff);
    return font;
}

// The same drawings are made twice, first in a game that updates while it runs, then in one that
// starts with the updated files. A picture, font or colour that stayed in a cache after the update
// would make them differ.
TEST_F(LoginWithUpdatesTest, AfterAnUpdateEverythingIsTheSameAsAtTheNextStart) {
    const Path own = Files({}, folder / "player").assets / "res", changed = folder / "1.2.7/res";
    std::string looks = contentOf(own / "ui/looks.json");
    const std::string brown = "#6b4423";
    // The colour has to occur in the file: without it, find() gives npos and replace() throws.
    looks.replace(looks.find(brown), brown.size(), "#ff0000");
    lay(changed / "ui/looks.json", looks);
    lay(changed / "font/3333.ttf", withLargerLetters(contentOf(own / "font/3333.ttf")));
    lay(changed / "ui/common/panelSmall.webp", contentOf(own / "ui/common/panelLarge.webp"));
    lay(changed / "ui/common/panelSmall.sheet.json",
        std::regex_replace(contentOf(own / "ui/common/panelLarge.sheet.json"), std::regex("panelLarge"),
                           "panelSmall"));
    lay(changed / "config/buyitemConfig.json", R"([{"id": 7, "codename": "gold", "name": "new"}])");
    std::filesystem::remove_all(folder / "server/latest"); // nobody has got the former 1.2.7
    // Packs and signs the changes, so it comes after the files above and before replies() gathers
    // what the server offers.
    makeBundle({folder / "1.2.5", folder / "1.2.7", folder / "server", keys.secretKey});
    const TestServer server(replies());
    setServer(server.url("/"));

    const auto painted = [](const Node& node) {
        engine().screen.paint(node); // texts become sharp with the second drawing
        return engine().screen.paint(node).bytes;
    };
    // Loads the models anew, opens one window and lets a second pass, so that both games draw it
    // at the same moment of its life.
    const auto window = [&] {
        models().initFromDisk("");
        uiManager().pushUi<ExitGameUI>();
        for (int i = 0; i < 60; ++i)
            engine().advance(1.0 / 60);
        return painted(uiManager().getTopUI().ui->view());
    };
    const auto login = [&] { return painted(*sceneManager().getCurrentScene()->rootView->child("loginUI")); };
    std::vector<uint8_t> windowAfter, loginAfter;
    {
        // The block ends this game before the next one starts on the same folder.
        PhoneWithGame phone(folder, {.screen = ScreenKind::HIDDEN});
        sceneManager().openScene<EmptyScene>({});
        const auto before = window();
        startUp();
        phone.waitFor(isLoginOffered);
        ASSERT_EQ(phone.version(), "1.2.7");
        // Drawn before window() loads the models and opens something. The second game keeps the
        // same order below.
        loginAfter = login();
        windowAfter = window();
        // Without a visible change, equal pictures at the end would prove nothing.
        EXPECT_NE(windowAfter, before);
        EXPECT_EQ(buyitemConfig().idEnum("gold"), 7);
    }
    PhoneWithGame phone(folder, {.screen = ScreenKind::HIDDEN});
    startUp();
    phone.waitFor(isLoginOffered);
    EXPECT_EQ(login(), loginAfter);
    EXPECT_EQ(window(), windowAfter);
}

// In each case `prepare` spoils the disk, the address or the server's replies, and `logged` is a
// piece of the one line that has to tell of it. The login has to come all the same.
TEST_F(LoginWithUpdatesTest, WhateverIsWrongTheLoginComesSoonAndTheLogSaysWhy) {
    const std::string bundle = "/1.2/7/1.2.5to1.2.7.zip";
    const struct {
        std::string what;
        std::function<void(Replies&)> prepare;
        std::string logged;
    } cases[] = {
        {"half an update on the disk",
         [&](Replies&) {
             lay(folder / "player/externalAssets/res/text", "torn");
             lay(folder / "player/updateDownload/new/res/text", "torn");
         },
         "assets 0.0.0 give way"},
        {"a damaged version file",
         [&](Replies&) { lay(folder / "player/externalAssets/version/version.json", "{\"releaseVer"); },
         "version/version.json"},
        {"no network", [&](Replies&) { setServer("http://127.0.0.1:1/"); }, "connect"},
        {"a server that accepts and stays silent",
         [](Replies& all) {
             all["/updateInfo.json"] = {"", true};
         },
         "silent"},
        {"a server that falls silent in the middle",
         [&](Replies& all) {
             // The last 100 bytes are missing and the connection stays open, so the phone sees
             // neither the end nor an error and has to stop by its own clock.
             all[bundle].bytes.resize(all[bundle].bytes.size() - 100);
             all[bundle].staysOpen = true;
         },
         "UPDATE TIME OUT"},
        {"a bundle that reaches out of its folder",
         [&](Replies& all) {
             // The text has the same length, so that the archive isn't damaged.
             const Path zip = folder / "server" / bundle.substr(1);
             std::string bytes = contentOf(zip);
             // A zip archive repeats the names of its files in a directory at its end, so the loop
             // replaces every match. It ends because the new text doesn't contain the old one.
             for (size_t place; (place = bytes.find("res/text")) != bytes.npos;)
                 bytes.replace(place, 8, "../xtext");
             lay(zip, bytes);
             // Size and signature fit the changed archive, so that it passes those checks and
             // fails on the path.
             const std::string signature = sign("1.2.5to1.2.7 " + fileDigest(zip), keys.secretKey);
             const Json entry{{"fileSize", bytes.size()}, {"signature", signature}};
             all[bundle] = {TestServer::ok(bytes)};
             all["/1.2/7/1.2.5to1.2.7.project.manifest"] = {
                 TestServer::ok(writeJson(Json{{"assets", Json{{"1.2.5to1.2.7.zip", entry}}}}))};
         },
         "../xtext"},
        {"a version that is a path",
         [](Replies& all) {
             all["/updateInfo.json"] = {
                 TestServer::ok(R"({"latestVersion": "1", "latestMajorVersion": {"1.2": "1.2/../../x"}})")};
         },
         "is no version"},
    };
    for (const auto& [what, prepare, logged] : cases) {
        SCOPED_TRACE(what);
        std::filesystem::remove_all(folder / "player");
        Replies all = replies();
        // The server's address is only known once it runs, but it needs its replies before that.
        setServer("");
        prepare(all);
        const TestServer server(all);
        // A case that has set an address of its own keeps it.
        if (contentOf(folder / "player/env.json").find("http") == std::string::npos)
            setServer(server.url("/"));

        PhoneWithGame phone(folder);
        startUp();
        phone.waitFor(isLoginOffered, 1.0 / 60);
        EXPECT_TRUE(isLoginOffered());
        EXPECT_LT(phone.passed, 10);
        EXPECT_EQ(std::count_if(phone.logLines.begin(), phone.logLines.end(),
                                [&](const std::string& line) { return line.find(logged) != line.npos; }),
                  1);
        EXPECT_NE(phone.text(), "torn");
    }
}

TEST_F(LoginWithUpdatesTest, ANativeShellThatIsTooOldStopsAtTheNotice) {
    const TestServer server(replies());
    PhoneWithGame phone(folder, SystemKind::ANDROID);
    phone.machine.phone.define("getRuntimeVersion", [](const Phone::Call& call) { call.reply("0.9"); });
    assetUpdate().requestUpdateInfo(server.url("/"));
    phone.waitFor([&] { return assetUpdate().updateInfo.has_value(); });
    // The information is there before the game starts, so the login scene meets a finished answer,
    // not a running request.
    startUp();
    phone.waitFor([] { return onScreen("update2").isVisible(); });
    // Ten seconds more, in which a timeout could have let the player in.
    for (int i = 0; i < 600; ++i)
        phone.machine.advance(1.0 / 60);
    EXPECT_TRUE(onScreen("update2").isVisible());
    EXPECT_FALSE(isLoginOffered());
}

} // namespace
