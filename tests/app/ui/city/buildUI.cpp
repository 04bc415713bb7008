#include "app/ui/city/buildUI.h"

#include "app/event/eventBus.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/ui/mainEvents.h"
#include "app/ui/star/getMoreStarUI.h"
#include "app/utils/helper.h"
#include "engine/text/label.h"
#include "tests/app/ui/windowTest.h"

namespace {

class BuildUITest : public WindowTest {
protected:
    void openAfter(int lastLevel, int stars, int stages) {
        openScene();
        for (int levelId = levelInfo().getMaxPassedLevelId() + 1; levelId <= lastLevel; ++levelId)
            levelInfo().win(levelId, 1, 1000);
        cityBuildInfoHelper().onGetCityInfo(1).cityStars = stars;
        cityBuildInfoHelper().onGetBuildingInfo(1, 1).process = stages;
        uiManager().pushUi<BuildUI>({1});
        seconds(1);
    }
    void press(int stage) {
        tap(inWindow("panel/buildmenubox/1/" + std::to_string(stage) + "/click"));
        seconds(0.5);
    }
    Node* tip() { return getChildByName(uiManager().getTopUI().ui->view(), "tips"); }
    std::string shown(const char* text) { return part<Label>(*tip(), text).text(); }
};

TEST_F(BuildUITest, TellsWhyAStageCannotBeBegun) {
    const struct {
        const char* what;
        int lastLevel, stars, stages, pressed;
        const char* title;
        const char* text;
        bool hasButtons;
    } cases[] = {
        {"a level is missing", 1, 9, 2, 3, "Not yet", "Win a few more levels first.", false},
        {"a stage is missing", 3, 9, 0, 2, "Not yet", "Finish the previous stage first.", false},
        {"stars are missing", 3, 0, 0, 1, "A few stars are missing", "You can win more in the levels.", true},
    };
    for (const auto& [what, lastLevel, stars, stages, pressed, title, text, hasButtons] : cases) {
        SCOPED_TRACE(what);
        openAfter(lastLevel, stars, stages);
        press(pressed);
        ASSERT_NE(tip(), nullptr);
        EXPECT_EQ(shown("title"), title);
        EXPECT_EQ(shown("desc"), text);
        EXPECT_EQ(part(*tip(), "ok").isVisible(), hasButtons);
        seconds(1.5);
        EXPECT_EQ(tip() != nullptr, hasButtons) << "one without buttons goes by itself";
    }
}

TEST_F(BuildUITest, MissingStarsLeadToLevels) {
    int entered = 0;
    EventBindings events{eventBus()};
    events.bind(eventType::enter_level, [&](const EnteredLevel& level) { entered = level.levelId; });
    openAfter(3, 0, 0);
    press(1);
    tap(part(*tip(), "ok"));
    seconds(1);
    EXPECT_EQ(entered, 4);

    openAfter(15, 0, 0); // the city's last level
    press(1);
    tap(part(*tip(), "ok"));
    seconds(1);
    EXPECT_EQ(uiManager().getTopUI().moduleName, GetMoreStarUI::modulePath);
}

} // namespace
