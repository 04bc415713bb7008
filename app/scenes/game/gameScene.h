// A level in play. Two state machines run it: `gameFsm` leads it from loading through its rounds to its end,
// and `gameInputFsm` knows what a touch means at the moment. Their tables and states are in
// scenes/game/states and scenes/game/input.
//
// A state is a new object each time it is entered. What the states share is kept here: the `attempt`, which a
// replay replaces as a whole, and the display, which stays. Windows and the tutorial ask through
// RunningLevel.
#pragma once

#include "app/attempt/gameArgs.h"
#include "app/attempt/runningLevel.h"
#include "app/game/levelHud.h"
#include "app/scenes/game/attempt.h"
#include "app/scenes/game/comboCounter.h"
#include "app/scenes/game/levelDisplay.h"
#include "app/scenes/game/loading.h"
#include "app/scenes/game/play/gameItem.h"
#include "app/scenes/game/states/fsmHelper.h"
#include "app/screens/sceneBase.h"
#include "app/ui/guide/guideUI.h"

#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <string_view>

class ChickenView;
class GiftBox;
class LoadResourcesAsync;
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
    void initModel(); // begins a new attempt
    // Null when the design is missing or faulty.
    std::unique_ptr<LevelBoard> createLevelData(int designId);
    void initView(); // makes the display show the current board
    ExitArgs makeExitArgs(ExitStatus status) const;
    GuideCondition guideCondition(int round) const;

    void addStep(int steps, std::function<void()> done = {}, std::string_view textKey = {},
                 std::optional<Vec2> source = {});
    void countScore(int gain);
    void showGoalElements(bool all);
    // Gives the player what a box of a reward map holds. `place` is where the box opens, in the world.
    void giveGift(const GiftBox& box, Vec2 place);
    void updateRewardLevelUi();
    // Called when the water reaches the map's exit. It flows on to the next map, which is chosen by now, and
    // so is the boat's way.
    void onThrougthExit() override;

    // For a step back. Does nothing in levels that can't be lost with steps left, since they don't need it.
    void backupGameData();

    // ---- For windows and the tutorial ----
    const GameArgsPtr& getArgs() const override { return args; }
    void decide(std::string_view event, int itemId) override;
    LevelControler* getCurrentLevel() const override {
        return attempt ? attempt->level().controler.get() : nullptr;
    }
    bool useRearrange(const std::vector<FixedExchange>& exchanges, std::function<void()> callback) override;
    bool useSwitchPosition(GridPos grid, std::function<void()> callback) override;
    bool useHammer(GridPos grid, std::function<void()> callback) override;
    bool useHuoJian(int column, std::function<void()> callback) override;
    bool guideClear(GridPos grid) override;

    // The middle of a cell in the display, and the cell under a touch. Holes aren't found.
    Vec2 getGridXY(GridPos grid) const;
    std::optional<GridPos> findGrid(Vec2 worldPoint) const;

    GameArgsPtr args;
    bool isInfiniteMode = false;
    int levelId = 0; // 0 in an infinite run and for a directly opened design; then nothing is recorded
    // In an infinite run: the configuration with which it began.
    std::shared_ptr<const InfiniteModeConfig> infiniteModeConfig;

    // Lies below all windows, even those that open while the level is loading.
    Node& displayPlace = *rootView->add(std::make_shared<Node>(Scene::SIZE));
    std::unique_ptr<LevelDisplay> display; // null before the level has loaded
    std::unique_ptr<ComboCounter> comboCounter;
    std::array<ItemSlot, NUM_ITEM_SLOTS> itemDatas; // what the item bar shows
    ChickenView* chicken = nullptr;
    std::unique_ptr<Voyage> voyage; // null unless this is an infinite run

    // Of the level, or of a run's display and first maps. They stay as long as the scene: otherwise, effects
    // that aren't on the screen right now would go when memory gets low, and the next one would hold up a
    // move.
    std::unique_ptr<LoadResourcesAsync> pictures;

    std::unique_ptr<Attempt> attempt; // null before the level has loaded, and on the way out

    std::unique_ptr<Fsm<GameScene>> gameFsm, gameInputFsm;

private:
    void showTaskTip();
    void countElement(const EntityPtr& entity);
    bool useForGuide(const std::unique_ptr<Fsm<GameScene>>& fsm, std::string_view event, std::any arguments,
                     std::function<void()> callback);

    Node* getUiNode() override { return &display->flights(); }
    Vec2 getLimitStepPosition() const override;
    void updateLimitStep(int steps) override { display->updateLimitStep(steps); }
    void resetComboBombsData() override { comboCounter->reset(); }
    void addSteps(int steps, Vec2 source) override { addStep(steps, {}, {}, source); }
    void playAddTempItemAnimation(GiftType gift, Vec2 source) override;
    void collecteGiftBox(const std::shared_ptr<Sprite>& box, Vec2 source) override;

    std::unique_ptr<LevelBoard> createMap(const std::shared_ptr<const LevelDesign>& design, int designId);
    std::unique_ptr<LoadResourcesAsync> mapPictures;  // of the map that is played, if it isn't a first one
    std::unique_ptr<LoadResourcesAsync> nextPictures; // of the next map, loaded while this one is played

    bool isPaused = false;
    bool isLeaving = false;
    std::optional<Loading> wayOut;
};

void openGameScene(const GameArgsPtr& args);
