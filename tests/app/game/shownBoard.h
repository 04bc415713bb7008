// A board drawn as text (see board.h) and shown on a stage, stepped by hand.
#pragma once

#include "app/game/elementViews/entityView.h"
#include "app/game/levelView.h"
#include "app/models/playerInfo.h"
#include "tests/app/game/board.h"
#include "tests/app/gameTest.h"

class ShownBoardTest : public GameTest {
protected:
    ShownBoardTest() {
        quorvella.playerInfo.init();
        machine.stage.replace(scene);
    }

    void open(const LevelSetup& level) {
        view = std::make_shared<LevelView>();
        controler = std::make_unique<LevelControler>(level, environment, *view);
        scene->add(view);
        frames(5);
    }
    void open(const std::vector<std::string>& rows, const Legend& legend = {},
              const std::function<void(LevelDesign&)>& change = {}) {
        open(drawLevel(rows, legend, change));
    }

    // Lets whole frames of a sixtieth pass, for the rules too.
    void frames(int count) {
        for (int i = 0; i < count; ++i) {
            environment.runFrame();
            GameTest::frames(1);
        }
    }
    void seconds(double time) { frames(static_cast<int>(time * 60 + 0.5)); }

    // False when the tap is refused.
    bool tap(int row, int column) {
        const bool isAccepted = model().canClear({row, column});
        if (isAccepted) {
            controler->clear({row, column});
        }
        return isAccepted;
    }
    // Until the move has played; fails when it never ends.
    void finishMove() {
        for (int i = 0; view->isClearing() || !view->isIdle(); ++i) {
            ASSERT_LT(i, 60 * 60) << "the board is frozen";
            frames(1);
        }
    }

    LevelModel& model() { return controler->getModel(); }
    ElementPtr element(int row, int column) { return model().getTopElement({row, column}); }
    EntityView* viewAt(int row, int column) {
        const ElementPtr top = element(row, column);
        return top ? view->getEntityViewById(top->getId()) : nullptr;
    }

    std::shared_ptr<Scene> scene = std::make_shared<Scene>();
    RepeatableEnvironment environment;
    std::shared_ptr<LevelView> view;
    std::unique_ptr<LevelControler> controler;
};
