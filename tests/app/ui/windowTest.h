// A game with an open scene, for tests of windows.
#pragma once

#include "app/models/account/playerInfo.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/models.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"
#include "engine/layout/part.h"
#include "tests/app/gameTest.h"
#include "tools/tap.h"

#include <gmock/gmock.h>

class EmptyScene final : public SceneBase {
public:
    static constexpr auto modulePath = "test.scene";
    using Arguments = SceneArguments;

    void onOpened(const Arguments&) {}
};

class WindowTest : public GameTest {
protected:
    explicit WindowTest(SystemKind system = SystemKind::OTHER) : GameTest(system) {
        models().initFromDisk("");
        openScene();
    }

    // A missing part or picture only shows in the log, so the log is checked.
    ~WindowTest() override {
        for (const std::string& line : logLines)
            EXPECT_THAT(line, testing::Not(testing::AnyOf(testing::HasSubstr("has no part"),
                                                          testing::HasSubstr("There is no picture"))));
    }

    void openScene() { sceneManager().openScene<EmptyScene>({true}); }
    Node& root() { return *sceneManager().getCurrentScene()->rootView; }

    // A part of the top window.
    template <typename Part = Node>
    Part& inWindow(std::string_view path) {
        return part<Part>(uiManager().getTopUI().ui->view(), path);
    }
};
