// A level in play: the board, the steps left, the score and the goals.
#pragma once

#include "app/game/levelHud.h"
#include "app/game/model/goal.h"
#include "app/scenes/game/levelEntrance.h"
#include "app/scenes/sceneBase.h"

#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

class BoardTouch;
class GameEnvironment;
class Label;
class LevelControler;
class LevelView;

class GameScene final : public SceneBase, private LevelHud {
public:
    static constexpr auto modulePath = "app.scenes.game.gameScene";
    struct Arguments : SceneArguments {
        int levelId = 0; // 0 for a design as such, which isn't recorded
        int fileId = 0;  // of the design
    };

    GameScene();
    ~GameScene() override;

    void onOpened(const Arguments& arguments);

    // Nothing when there is no such level, or a faulty one; the log says why.
    static std::shared_ptr<const LevelDesign> readDesign(int fileId);

    LevelControler* getLevel() const { return level.get(); }
    LevelView* getLevelView() const { return levelView.get(); }

private:
    struct GoalSlot {
        Node* view;
        Label* count;
    };
    struct Tap {
        GridPos grid;
        double time;
    };

    void launch(std::shared_ptr<const LevelDesign> design);
    void showGoals();
    void updateGoals();
    void clearElement(GridPos grid);
    void onClearFinished();

    // Until the game has a map and its windows for the end of a level, one level simply follows the other.
    void win();
    void lose();
    void openNext(bool isWon);
    void showWord(std::string_view key, std::function<void()> then);

    Node* getUiNode() override { return uiNode.get(); }
    Vec2 getLimitStepPosition() const override;
    void updateLimitStep(int steps) override;
    void addSteps(int steps, Vec2) override { updateLimitStep(remainSteps + steps); }

    int levelId = 0;
    int fileId = 0;
    NodePtr uiNode;
    Label* limitStep = nullptr;
    Label* scoreNode = nullptr;
    std::vector<GoalSlot> targetView;

    std::vector<Goal> goals;
    int totalScore = 0;
    int remainSteps = 0;

    std::unique_ptr<GameEnvironment> environment;
    std::shared_ptr<LevelView> levelView;
    std::unique_ptr<LevelControler> level;
    std::unique_ptr<BoardTouch> touch;
    std::optional<Tap> earlyTap; // made while the move before still played
    LevelEntrance nextLevel;
};
