// A level in play. Two state machines run it: `gameFsm` leads it from loading through its rounds to its end,
// `gameInputFsm` knows what a touch means at the moment. Their tables and
// states stand in scenes/game/states and scenes/game/input.
//
// States are made anew at each entry. What they share, and what windows and the tutorial ask for, is here.
#pragma once

#include "app/attempt/gameArgs.h"
#include "app/attempt/playStats.h"
#include "app/attempt/runningLevel.h"
#include "app/game/levelHud.h"
#include "app/scenes/game/comboCounter.h"
#include "app/scenes/game/levelBoard.h"
#include "app/scenes/game/levelDisplay.h"
#include "app/scenes/game/loading.h"
#include "app/scenes/game/play/gameItem.h"
#include "app/scenes/game/states/fsmHelper.h"
#include "app/screens/sceneBase.h"
#include "app/ui/guide/guideUI.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string_view>

class ChickenView;
class GiftBox;
class LoadResourcesAsync;
class TargetIntro;
class Voyage;

class GameScene final : public SceneBase, public RunningLevel, private LevelHud {
public:
    static constexpr auto modulePath = "app.scenes.game.gameScene";
    struct Arguments : SceneArguments {
        GameArgsPtr args;
    };

    GameScene();
    ~GameScene() override;
    void onOpened(const Arguments& arguments);

    // The level in play; null while another scene is open.
    static GameScene* running();

    // ---- The way of a level ----
    void launchGame(const GameArgsPtr& newArgs) override;
    void exitGame(const GameArgsPtr& ended) override;
    struct Outcome {
        bool over = false;
        bool won = false;
    };
    Outcome isGameOver() const;
    void pauseInGame();
    void onDestroyed() override;
    bool onBackKey() override;

    // ---- A run ----
    void initModel();
    // Null when the design is missing or faulty.
    std::unique_ptr<LevelBoard> createLevelData(int designId);
    void initView();         // the display follows the board of now
    int remainRound() const; // steps left, never below 0
    int getStar() const;
    std::vector<LogExitLevel::RemainGoal> getRemainGoal() const;
    ExitArgs makeExitArgs(ExitStatus status) const;
    GuideCondition guideCondition(int round) const;

    void addStep(int steps, std::function<void()> done = {}, std::string_view textKey = {},
                 std::optional<Vec2> source = {});
    void showGoalElements(bool all);
    // What a box of a reward map holds, when it is opened at that point of the world.
    void giveGift(const GiftBox& box, Vec2 place);
    void updateRewardLevelUi();
    // The water runs on to the next map; it is known from then on which way the boat will sail.
    void onThrougthExit() override;

    // The board as it was when the last two rounds began; the older one is what a step back restores. Only
    // levels that can be lost with steps left keep them.
    void backupGameData();
    void dropBackups();

    // ---- For windows and the tutorial ----
    const GameArgsPtr& getArgs() const override { return args; }
    void decide(std::string_view event, int itemId) override;
    LevelControler* getCurrentLevel() const override { return level ? level->controler.get() : nullptr; }
    bool useRearrange(const std::vector<FixedExchange>& exchanges, std::function<void()> callback) override;
    bool useSwitchPosition(GridPos grid, std::function<void()> callback) override;
    bool useHammer(GridPos grid, std::function<void()> callback) override;
    bool useHuoJian(int column, std::function<void()> callback) override;
    bool guideClear(GridPos grid) override;

    // A cell's middle in the display, and the cell under a touch: no hole.
    Vec2 getGridXY(GridPos grid) const;
    std::optional<GridPos> findGrid(Vec2 worldPoint) const;

    GameArgsPtr args;
    bool isInfiniteMode = false;
    int levelId = 0; // 0 in an infinite run, and for a design as such: nothing is recorded there
    std::shared_ptr<const InfiniteModeConfig> infiniteModeConfig; // of an infinite run, as it began
    PlayStats stats;
    PropUseNum propUseNum;
    std::map<int, int> tempItems; // units for this run only, by item id
    std::array<ItemSlot, NUM_ITEM_SLOTS> itemDatas;
    std::shared_ptr<const LevelModel> currentLevelModel, lastLevelModel;
    PlayStats currentStats, lastStats;
    std::function<void()> restoreCallback; // of the tutorial, for when the item has played

    // Below the windows, also below those that open while the level is loading.
    Node& displayPlace = *rootView->add(std::make_shared<Node>(Scene::SIZE));
    std::unique_ptr<LevelDisplay> display; // nothing before the level has loaded
    std::unique_ptr<ComboCounter> comboCounter;
    ChickenView* chicken = nullptr;
    std::unique_ptr<Voyage> voyage; // in an infinite run
    std::unique_ptr<LevelBoard> level;
    std::unique_ptr<TargetIntro> targetIntro;

    std::unique_ptr<Fsm<GameScene>> gameFsm, gameInputFsm;

private:
    void showTaskTip();
    void countScore(int gain);
    void countElement(const EntityPtr& entity);
    bool useForGuide(const std::unique_ptr<Fsm<GameScene>>& fsm, std::string_view event, std::any arguments,
                     std::function<void()> callback);

    Node* getUiNode() override { return &display->flights(); }
    Vec2 getLimitStepPosition() const override;
    void updateLimitStep(int steps) override { display->updateLimitStep(steps); }
    void resetComboBombsData() override { comboCounter->reset(); }
    void addSteps(int steps, Vec2 source) override { addStep(steps, {}, {}, source); }
    void playAddTempItemAnimation(GiftType gift, Vec2 source) override;
    void collecteGiftBox(const std::shared_ptr<Node>& box, Vec2 source) override;

    std::unique_ptr<LevelBoard> createMap(const std::shared_ptr<const LevelDesign>& design, int designId);
    std::unique_ptr<LoadResourcesAsync> nextMapLoading; // while this one is played

    bool isPaused = false;
    bool isLeaving = false;
    std::optional<Loading> wayOut;
};

void openGameScene(const GameArgsPtr& args);
