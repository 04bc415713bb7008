#include "app/ui/update/updateUI.h"

#include "app/event/eventBus.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"

#include "app/boot/assetUpdate.h"
#include "app/config/itemConfig.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/models.h"
#include "app/network/rpcService.h"
#include "app/scenes/login/loginScene.h"
#include "app/ui/panels/exitGameUI.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/controls/percentBar.h"
#include "engine/phone/phone.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/boot/publishedAssets.h"
#include "tests/app/ui/windowTest.h"

#include <gmock/gmock.h>

using testing::Contains;

namespace {

// A kilobyte has 1024 bytes, so 1000 bytes are 0.977 of one and read as 0.98KB. Smaller sizes stay
// in KB as well, down to 0.
TEST(UpdateSize, ReadsWell) {
    EXPECT_EQ(sizeToString(1.5 * 1048576), "1.50MB");
    EXPECT_EQ(sizeToString(1000), "0.98KB");
    EXPECT_EQ(sizeToString(0), "0.00KB");
}

TEST_F(WindowTest, TheGiftForAnUpdateIsGivenOnce) {
    std::vector<std::string> asked;
    clientToServerMsg::AwardResponse reply;
    rpcService().standIn = [&](const RpcService::Question& question) {
        asked.push_back(std::string(question.method.name) + " " + question.request->ShortDebugString());
        question.reply->CopyFrom(reply);
        question.answer();
    };
    EventBindings bindings(eventBus());
    bindings.bind(eventType::get_update_prize, [this] { notes.push_back("prize"); });
    const int gold = getGold();
    // After an error the version stays, so the gift can be asked for again. If it was already
    // received, the version is cleared as after a success, but nothing is paid and the window
    // remains open.
    const struct {
        ErrorCode code;
        std::string versionAfter;
        std::vector<std::string> events;
        bool closes;
        int won;
    } cases[] = {
        {ErrorCode::IO_ERROR, "1.3.0", {}, false, 0},
        {static_cast<ErrorCode>(999), "1.3.0", {}, false, 0},
        {ErrorCode::UPDATE_ALREADY_RECEIVED, "", {"prize"}, false, 0},
        {ErrorCode::SUCCESS, "", {"prize"}, true, 20},
    };
    for (const auto& [code, versionAfter, events, closes, won] : cases) {
        SCOPED_TRACE(static_cast<int>(code));
        playerInfo().setUpdateVersion("1.3.0");
        reply.Clear();
        reply.set_errorcode(static_cast<int>(code));
        // The award is in the reply of each case, even beside an error, so it is the code that
        // decides whether gold arrives.
        reply.add_awarditems()->set_itemid(2002);
        reply.mutable_awarditems(0)->set_count(20);
        uiManager().pushUi<UpdateUI>();
        seconds(1);
        tap(inWindow("panel/bkg/update2/getPrize"));
        EXPECT_EQ(playerInfo().getUpdateVersion(), versionAfter);
        EXPECT_EQ(std::exchange(notes, {}), events);
        // `gold` is from before the loop. That works because the one case that pays comes last.
        EXPECT_EQ(getGold(), gold + won);
        EXPECT_EQ(uiManager().isUiEmpty(), closes);
        openScene();
    }
    // Once per case. The version has to be set anew in each round, since two of the cases clear
    // it.
    EXPECT_THAT(asked, Contains(R"(getUpdatePrize version: "1.3.0")").Times(4));
}

TEST_F(WindowTest, ADoubleTapOnCloseLeavesTheWindowBelowOpen) {
    uiManager().pushUi<ExitGameUI>();
    seconds(1);
    uiManager().pushUi<UpdateUI>();
    seconds(0.4); // the window is still appearing
    const Node& close = inWindow("panel/bkg/close");
    tap(close);
    tap(close);
    seconds(2);
    EXPECT_EQ(uiManager().getTopUI().moduleName, ExitGameUI::modulePath);
}

// An update from a real server on this machine, from the tap to the restart.
class UpdateRoadTest : public PublishedAssets {
protected:
    UpdateRoadTest() {
        for (const std::string file :
             {"ui/looks.json", "ui/update/updateUI.layout.json", "ui/common/commonTip.layout.json",
              "language/english.json", "config/itemConfig.json"})
            lay(folder / "1.2.5/res" / file, contentOf("assets/res/" + file));
    }
};

TEST_F(UpdateRoadTest, ThePlayerInstallsTheNewestVersion) {
    for (const bool isWhole : {false, true}) {
        Replies all = replies();
        // The server still answers with success, so it is the content that fails here and not the
        // connection.
        if (!isWhole)
            all["/latest/1.2.5to1.3.0.zip"] = {TestServer::ok("damaged on the way")};
        const TestServer server(all);
        // The address is known only when the server runs, and the file has to be in place before
        // the game starts in this folder.
        lay(folder / "player/env.json", writeJson(Json{{"assetsServer", server.url("/")}}));
        PhoneWithGame phone(folder);
        bool isRestarted = false;
        phone.machine.phone.define("restartApplication", [&](const Phone::Call&) { isRestarted = true; });
        models().initFromDisk("");
        sceneManager().openScene<EmptyScene>({});
        assetUpdate().requestUpdateInfo(server.url("/"));
        phone.waitFor([&] { return assetUpdate().updateInfo.has_value(); });
        uiManager().pushUi<UpdateUI>({.canUpdate = true});
        Node& page = part(uiManager().getTopUI().ui->view(), "panel/bkg");
        const auto& progress = part<Label>(page, "update1/updateTip3");
        const auto& close = part<Button>(page, "close");
        phone.waitFor([&] { return !progress.text().empty() && phone.passed > 1; }, 1.0 / 60);
        EXPECT_TRUE(progress.text().starts_with("0.00KB of ")) << progress.text();

        tap(part(page, "update1/update"));
        // The window can't be closed while an update runs. A failure gives the button back, and
        // the damaged round waits for just that.
        EXPECT_FALSE(close.isEnabled());
        if (isWhole) {
            phone.waitFor([&] { return isRestarted; }, 1.0 / 60);
            EXPECT_TRUE(isRestarted);
            EXPECT_EQ(phone.version(), "1.3.0");
            // This phone can't do it, so the game itself begins anew, with nothing of the old version.
            EXPECT_EQ(sceneManager().currentModulePath(), LoginScene::modulePath);
            // Texts and items must come from the new version now, not from what was loaded before
            // the update.
            EXPECT_EQ(getStr("news"), "third");
            EXPECT_EQ(itemConfig().idEnum("third"), 1);
            models().initFromDisk(""); // as after the restart
            // Read back from the disk, so the version outlasts a restart; the gift is later asked
            // for with it.
            EXPECT_EQ(playerInfo().getUpdateVersion(), "1.3.0");
        } else {
            // After a failure the player can leave: the button works, the bar is back at 0, a text
            // takes the place of the progress, and no version is noted for a gift.
            phone.waitFor([&] { return close.isEnabled(); }, 1.0 / 60);
            EXPECT_TRUE(close.isEnabled());
            EXPECT_EQ(progress.text(), getStr("update_tips_3"));
            EXPECT_EQ(part<PercentBar>(page, "update1/progress").percent(), 0);
            EXPECT_EQ(playerInfo().getUpdateVersion(), "");
        }
    }
}

} // namespace
