#include "app/ui/setting/settingUI.h"

#include "app/models/account/accountInfo.h"
#include "app/network/rpcService.h"
#include "app/scenes/login/loginScene.h"
#include "engine/controls/textField.h"
#include "engine/files/store.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"

namespace {

class SettingTest : public WindowTest {
protected:
    SettingTest() {
        rpcService().standIn = [this](const RpcService::Question& question) {
            if (const auto* const info =
                    dynamic_cast<const clientToServerMsg::SyncBaseInfo*>(question.request.get()))
                notes.push_back(info->nickname() + " " + std::to_string(info->headimage()));
        };
        // Comes before the window opens, so that the window starts from a known head. The name
        // stays empty, which is why the logout test expects a note of a space and a 2.
        playerInfo().record.headImage = 2;
        uiManager().pushUi<SettingUI>();
        seconds(1);
    }
};

TEST_F(SettingTest, NameAndHeadChangeAndAreTold) {
    tap(inWindow("panel/change"));
    ASSERT_TRUE(keyboard().writer());
    keyboard().writer()->write("小雨 and a name that never ends");
    seconds(0.5);
    tap(inWindow("panel/changeOk"));
    // The name is cut after 15 characters, not bytes: the two Chinese characters count as one
    // each, though they take three bytes each in UTF-8.
    EXPECT_EQ(playerInfo().record.nickname, "小雨 and a name t");
    EXPECT_FALSE(inWindow("panel/nameField").isVisible());

    tap(inWindow("panel/headimg"));
    seconds(1);
    tap(inWindow("panel/headimg9/1"));
    tap(inWindow("panel/ok"));
    seconds(1);
    EXPECT_EQ(playerInfo().record.headImage, 9);
    // Both changes are in the record by now, but nothing has been sent. Closing the window then
    // sends one message that holds the two together.
    EXPECT_THAT(notes, testing::IsEmpty());
    tap(inWindow("panel/closeBtn"));
    seconds(1);
    EXPECT_THAT(notes, testing::ElementsAre("小雨 and a name t 9"));
}

TEST_F(SettingTest, ATypedNameIsKeptHoweverThePlayerLeaves) {
    playerInfo().record.nickname = "Mia";
    // The cases share one record, so each starts with the name the case before has kept. An empty
    // name and a lone space must leave Mia in place.
    const struct {
        const char *typed, *kept;
        std::function<void()> leave;
    } cases[] = {{"", "Mia", [this] { tap(inWindow("panel/closeBtn")); }},
                 {" ", "Mia", [this] { tap(inWindow("panel/closeBtn")); }},
                 {"小雨", "小雨", [this] { tap(inWindow("panel/closeBtn")); }},
                 {"Jonas", "Jonas", [] { uiManager().popUi(); }}, // the back key
                 {"Lin", "Lin", [this] {
                      // Going to the background has to store the name without the window being
                      // closed. The pending writes are finished before the file is read, or it
                      // might still hold the old name.
                      machine.notices.wentToBackground();
                      machine.files.finish(machine.files.writable);
                      const auto stored = machine.files.read(accountInfo().getAccountPath() / "playerInfo");
                      EXPECT_THAT(stored.value_or(""), testing::HasSubstr("Lin"));
                  }}};
    for (const auto& [typed, kept, leave] : cases) {
        SCOPED_TRACE(typed);
        uiManager().pushUi<SettingUI>();
        seconds(1);
        tap(inWindow("panel/change"));
        keyboard().writer()->compose(typed); // as many phones do until a word ends
        leave();
        seconds(1);
        EXPECT_EQ(playerInfo().record.nickname, kept);
    }
}

TEST_F(SettingTest, LogoutLeadsToTheLoginWithBothWaysIn) {
    // Gives the logout something to clear, as the check for an empty text below would otherwise
    // prove nothing.
    machine.deviceStore.set("defaultFacebookId", "somebody");
    tap(inWindow("panel/logOutBtn"));
    seconds(1);
    EXPECT_EQ(sceneManager().currentModulePath(), LoginScene::modulePath);
    EXPECT_FALSE(uiManager().hasUIShow());
    EXPECT_EQ(machine.deviceStore["defaultFacebookId"].text(), "");
    EXPECT_THAT(notes, testing::ElementsAre(" 2"));
    for (const auto* button : {"playBtn_guest", "playBtn_faceBook"})
        EXPECT_TRUE(part(root(), std::string("loginUI/panel/Node_1/") + button).isVisible());
}

} // namespace
