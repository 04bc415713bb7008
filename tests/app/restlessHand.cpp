#include "tools/restlessHand/restlessHand.h"

#include "app/attempt/gameArgs.h"
#include "app/models/models.h"
#include "app/preparedPlayer.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/main/mainScene.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"
#include "app/ui/buy/testPayment.h"
#include "app/ui/panels/bagUI.h"
#include "app/ui/panels/exitGameUI.h"
#include "app/ui/setting/settingUI.h"
#include "engine/controls/panel.h"
#include "engine/layout/part.h"
#include "engine/phone/phone.h"
#include "tests/app/gameTest.h"
#include "tools/restlessHand/calmPlayer.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

// The program `restless` does the same for hours, and with servers.
TEST_F(GameTest, HoldsWhateverThreeFingersDo) {
    machine.errors.hook = [](const ErrorReport& error) {
        ADD_FAILURE() << error.message << "\n" << error.stack;
    };
    writePreparedPlayer(60);
    models().initFromDisk("");
    RestlessHand hand(1, [this](double seconds) {
        clock->advance(seconds);
        machine.advance(seconds);
    });
    openGameScene(makeLevelArgs(61));
    hand.play(120);
    sceneManager().openScene<MainScene>({});
    hand.play(120);
}

TEST_F(GameTest, ACalmPlayerReportsWhereHeIsStuck) {
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"", [] {}},
        {"", [] { uiManager().pushUi<SettingUI>(); }},
        {"",
         [this] { // the lowest window comes to light for a moment, while the scene is about to change
             uiManager().pushUi<SettingUI>();
             uiManager().pushUi<BagUI>();
             const auto leave = [] {
                 engine().timers.later(
                     0.2, [] { sceneManager().openScene<MainScene>({{.isForceReenter = true}}); });
             };
             uiManager().pushUi<ExitGameUI>({}, {.hideOld = true, .returnHandler = leave});
             frames(120);
         }},
        {"",
         [] { // each purchase that the restless hand began has opened a sheet of the phone
             uiManager().pushUi<SettingUI>();
             for (int sheet = 0; sheet < 12; ++sheet)
                 engine().phone.call("pay", {"{}"});
         }},
        {"",
         [] { // as a friend's head does
             Node& head =
                 *sceneManager().getCurrentScene()->rootView->add(std::make_shared<Panel>(Size{94, 94}));
             head.setPosition({313, 290});
             dynamic_cast<Panel&>(head).setTouchEnabled(true);
         }},
        {"the window",
         [] {
             uiManager().pushUi<SettingUI>();
             part(uiManager().getTopUI().ui->view(), "panel/closeBtn").setVisible(false);
         }},
        {"has closed before he answered",
         [this] {
             machine.timers.later(1.1, [] { uiManager().pushUi<ExitGameUI>(); });
             machine.timers.later(2, [] { uiManager().closeAll(); });
         }},
        {"nothing leads home", [] { sceneManager().getCurrentScene()->disableTouchScene(); }},
    };
    writePreparedPlayer(60);
    models().initFromDisk("");
    defineTestPayment(machine.phone);
    CalmPlayer calm([this](double seconds) {
        clock->advance(seconds);
        machine.advance(seconds);
    });
    for (const auto& [report, begin] : cases) {
        sceneManager().openScene<MainScene>({{.isForceReenter = true}});
        begin();
        const std::string told = calm.goHome();
        EXPECT_THAT(told, HasSubstr(report));
        EXPECT_EQ(told.empty(), std::string_view(report).empty()) << told;
    }
}

} // namespace
