// Wherever the player starts from, he plays only levels of cities to which he has travelled.
#include "app/config/guideConfig.h"
#include "app/config/levelConfig.h"
#include "app/models/city/journey.h"
#include "app/network/rpcService.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/main/mainScene.h"
#include "app/scenes/main/worldMapScene.h"
#include "app/ui/game/enterLevelUI.h"
#include "app/ui/star/getMoreStarUI.h"
#include "app/ui/task/taskUI.h"
#include "app/utils/helper.h"
#include "engine/controls/scrollView.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"

namespace {

constexpr Vec2 FRONT{360, 300}, BESIDE{510, 317}; // buttons of the ring
constexpr int WIN_LEVELS = 10025, USE_MORE_STEPS = 1005;

// Each helper takes one way from a fresh home screen, and reached() turns the place where it ended
// into a string. One table can thus compare levels, windows and the map.
class WaysIntoLevels : public WindowTest {
protected:
    WaysIntoLevels() {
        // Guides are numbered from 1. All of them are marked as shown, so that none comes between
        // a tap and its button.
        for (size_t guide = 1; guide <= guideConfig().guides().size(); ++guide)
            playerInfo().setShowGuide(static_cast<int>(guide));
        // Only the request for the task list gets an answer, with a single open task. The id is
        // read from the member when the question arrives, not when this function is set.
        rpcService().standIn = [this](const RpcService::Question& question) {
            if (auto* const reply =
                    dynamic_cast<clientToServerMsg::GetTaskListResponse*>(question.reply.get())) {
                reply->set_resttime(3600);
                reply->add_exp()->set_taskid(task);
                reply->mutable_exp(0)->set_isopen(true);
                question.answer();
            }
        };
    }
    void goHome() {
        sceneManager().openScene<MainScene>({{true}, MainCommand::LOGIN});
        seconds(2);
    }
    void tapRing(Vec2 place) {
        goHome();
        tap(place);
    }
    void doTask(int taskId) {
        goHome();
        // Must come before sync(), whose answer carries this id. The list then has one entry,
        // which is why the first child is the right one to tap.
        task = taskId;
        taskInfoHelper().sync();
        uiManager().pushUi<TaskUI>({TaskType::EXP_TASK});
        seconds(1);
        tap(part(*inWindow<ScrollView>("panel/scrollView").content().children()[0], "taskBtn2"));
    }
    void chooseLastLevelWithoutStars() {
        goHome();
        uiManager().pushUi<GetMoreStarUI>({lastOpenCity()});
        seconds(1);
        auto& list = inWindow<ScrollView>("panel/scrollView");
        // The last entry lies at the bottom of the list and has to be scrolled into view before it
        // can be tapped.
        list.jumpToPercent(100);
        tap(*list.content().children().back());
    }
    // The level that the player can enter now, or the window or scene that he sees instead.
    std::string reached() {
        seconds(1);
        // The map is a scene and not a window, so it has to be recognised before the top window is
        // asked for its name.
        if (sceneManager().currentModulePath() == WorldMapScene::modulePath)
            return "map";
        const std::string_view window = uiManager().getTopUI().moduleName;
        if (window != EnterLevelUI::modulePath)
            return std::string(window);
        const Node* const title = getChildByName(uiManager().getTopUI().ui->view(), "title_num");
        std::string text = dynamic_cast<const Label&>(*title).text();
        // Only the digits of the title are compared, so its wording doesn't matter: "Level 41"
        // would give "41".
        std::erase_if(text, [](char character) { return character < '0' || character > '9'; });
        return text;
    }

    int task = 0;
};

TEST_F(WaysIntoLevels, LeadOnlyToCitiesThatWereEntered) {
    const std::string build = "app.ui.city.unlockCityTipsUI";
    // Rows 2 and 3 differ only in the journey. With 15 levels won in city 1, the front button
    // offers 15 again and the one beside it leads to the map; once city 2 is entered, level 16
    // opens. With 40 won in city 2, two of the ways end at the window named in build instead.
    const struct {
        int passed, city;
        std::string front, beside, winLevels, useMoreSteps, winStars;
    } cases[] = {
        {10, 1, "11", "", "11", "11", "11"}, {15, 1, "15", "map", "map", "15", "15"},
        {15, 2, "16", "", "16", "16", "16"}, {40, 2, "40", build, build, "40", "40"},
        {40, 3, "41", "", "41", "41", "41"}, {419, 12, "420", "", "420", "420", "420"},
    };
    for (const auto& [passed, city, front, beside, winLevels, useMoreSteps, winStars] : cases) {
        SCOPED_TRACE(std::to_string(passed) + " levels won, city " + std::to_string(city));
        // Progress is kept from row to row and only the missing levels are won, so the rows must
        // be sorted by passed. For the second row with 15 this loop does nothing.
        while (levelInfo().getMaxPassedLevelId() < passed)
            levelInfo().win(levelInfo().getMaxPassedLevelId() + 1, 1, 1000);
        enterCity(city);
        tapRing(FRONT);
        EXPECT_EQ(reached(), front);
        tapRing(BESIDE);
        EXPECT_EQ(reached(), beside);
        doTask(WIN_LEVELS);
        EXPECT_EQ(reached(), winLevels);
        doTask(USE_MORE_STEPS);
        EXPECT_EQ(reached(), useMoreSteps);
        chooseLastLevelWithoutStars();
        EXPECT_EQ(reached(), winStars);
    }
}

} // namespace
