#include "app/scenes/game/gameScene.h"

#include "app/game/elementModels/baseElement.h"
#include "app/game/gameEnvironment.h"
#include "app/game/goalIcon.h"
#include "app/game/levelView.h"
#include "app/game/levels/levelReader.h"
#include "app/game/model/levelControler.h"
#include "app/gameMode.h"
#include "app/language/languageConfig.h"
#include "app/models/difficultyConfig.h"
#include "app/models/levelInfo.h"
#include "app/scenes/game/boardTouch.h"
#include "app/sound/sound.h"
#include "engine/controls/stack.h"
#include "engine/engine.h"
#include "engine/files/files.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/text/label.h"

#include <algorithm>
#include <cstdlib>
#include <string>

namespace {

constexpr auto LAYOUT = "ui/game/levelScene.csb";

// A tap that comes this long before the move has played still counts.
constexpr double EARLY_TAP = 0.1;

Node& part(Node& parent, std::string_view name) {
    Node* const found = parent.child(name);
    require(found != nullptr, std::string(LAYOUT) + " has no \"" + std::string(name) + "\"");
    return *found;
}

Label* label(Node& parent, std::string_view name) {
    return &dynamic_cast<Label&>(part(parent, name));
}

// The packaged design with the next higher number; after the last comes the first.
int designAfter(int id) {
    int next = 0, first = id;
    for (const std::string& file : engine().files.list(gameMode().levelFolder)) {
        const int other = std::atoi(file.c_str());
        first = std::min(first, other);
        if (other > id && (next == 0 || other < next))
            next = other;
    }
    return next != 0 ? next : first;
}

} // namespace

GameScene::GameScene() = default;

GameScene::~GameScene() = default;

void GameScene::onOpened(const Arguments& arguments) {
    uiNode = engine().layouts.make(LAYOUT);
    rootView->add(uiNode);
    limitStep = label(part(*uiNode, "stepNumber"), "count");
    scoreNode = label(part(*uiNode, "scoreInfo"), "count");

    levelId = arguments.levelId;
    fileId = arguments.fileId;
    if (const auto design = readDesign(fileId))
        launch(design);
}

std::shared_ptr<const LevelDesign> GameScene::readDesign(int fileId) {
    const std::string file = gameMode().levelFolder + "/" + std::to_string(fileId) + ".json";
    const auto text = engine().files.read(file);
    if (!text) {
        logLine(file + ": there is no such level");
        return nullptr;
    }
    const LevelReading reading = readLevelDesign(*text, file);
    for (const std::string& fault : reading.faults)
        logLine(fault);
    return reading.design;
}

void GameScene::launch(std::shared_ptr<const LevelDesign> design) {
    goals = std::vector<Goal>(design->goals.begin(), design->goals.end());
    updateLimitStep(design->steps);
    showGoals();

    environment = std::make_unique<GameEnvironment>(*rootView);
    levelView = std::make_shared<LevelView>();
    levelView->setHud(*this);
    levelView->setAddScoreListener([this](int score) {
        totalScore += score;
        scoreNode->setText(std::to_string(totalScore));
        std::ranges::for_each(goals, [score](Goal& goal) { goal.handleScore(score); });
        updateGoals();
    });
    levelView->setClearElementListener([this](const EntityPtr& entity) {
        const auto* const element = dynamic_cast<const BaseElement*>(entity.get());
        if (element && entity->isGoal()) {
            goals[entity->getGoalIndex() - 1].handleClearElement(*element);
            updateGoals();
        }
    });
    levelView->setFinishClearListener([this](int) { onClearFinished(); });
    level = std::make_unique<LevelControler>(
        LevelSetup{std::move(design), levelId != 0 ? getDifficulty(levelId) : 0}, *environment, *levelView);
    part(*uiNode, "world").add(levelView);
    levelView->setOpacity(0);
    levelView->run(fadeIn(0.3));

    std::vector<Node*> icons;
    for (const GoalSlot& slot : targetView)
        icons.push_back(&part(*slot.view, "icon"));
    levelView->setTargetViewPositions(icons);
    touch = std::make_unique<BoardTouch>(*rootView, *level, *levelView,
                                         [this](GridPos grid) { clearElement(grid); });
}

void GameScene::showGoals() {
    const Node& pattern = part(*uiNode, "template_normal_target");
    Stack& targetInfo = dynamic_cast<Stack&>(part(*uiNode, "targetInfo"));
    for (const Goal& goal : goals) {
        Node* const view = targetInfo.add(pattern.copy());
        view->setVisible(true);
        dynamic_cast<Sprite&>(part(*view, "icon")).setPicture(goalIcon(goal.getSpec()));
        targetView.push_back({view, label(*view, "count")});
    }
    const auto [width, height] = pattern.size();
    targetInfo.setSize({width * static_cast<double>(goals.size()), height});
    targetInfo.arrange();
    updateGoals();
}

void GameScene::updateGoals() {
    for (size_t i = 0; i < goals.size(); ++i) {
        const int remain = std::max(goals[i].remainNum(), 0);
        targetView[i].count->setText(std::to_string(remain));
        targetView[i].count->setVisible(remain > 0);
        part(*targetView[i].view, "tick").setVisible(remain == 0);
    }
}

void GameScene::clearElement(GridPos grid) {
    if (levelView->isClearing()) {
        earlyTap = {grid, engine().clock->steady()};
        return;
    }
    if (remainSteps > 0) {
        updateLimitStep(remainSteps - 1);
        level->clear(grid);
    }
}

void GameScene::onClearFinished() {
    const LevelModel& model = level->getModel();
    if (model.isGoalComplete()) {
        win();
        return;
    }
    if (remainSteps <= 0 || model.isGameOver()) {
        lose();
        return;
    }
    const auto tap = std::exchange(earlyTap, std::nullopt);
    if (tap && engine().clock->steady() - tap->time <= EARLY_TAP) {
        rootView->later(
            0,
            [this, grid = tap->grid] {
                if (level->getModel().canClear(grid))
                    clearElement(grid);
            });
    }
}

// ---- The end of the level ----

void GameScene::win() {
    touch.reset();
    levelView->hints.disableClearHint();
    const auto playBonus = [this] {
        level->winGame(remainSteps, [this] {
            sound().playEffect("U_victoryend");
            showWord("game_victory", [this] { openNext(true); });
        });
        // The rules have settled the bonus, so the win is kept before anything of it is shown.
        if (levelId != 0)
            levelInfo().win(levelId, level->getModel().getStar(), level->getModel().getTotalScore());
    };
    if (remainSteps > 0)
        showWord("game_bonus", playBonus);
    else
        rootView->later(0, playBonus);
}

void GameScene::lose() {
    if (levelId != 0)
        levelInfo().lose(levelId);
    touch.reset();
    levelView->hints.disableClearHint();
    sound().playEffect("U_failend");
    showWord(level->getModel().isGameOver() ? "game_over" : "game_noSteps", [this] { openNext(false); });
}

void GameScene::openNext(bool isWon) {
    if (levelId != 0)
        nextLevel.enter(isWon ? levelInfo().getMaxPlayableLevelId() : levelId);
    else
        nextLevel.enterDesign(isWon ? designAfter(fileId) : fileId);
}

void GameScene::showWord(std::string_view key, std::function<void()> then) {
    Label& word = *label(*uiNode, "word");
    word.setText(languageConfig().getString(key));
    word.setScale(0.3);
    word.setOpacity(0);
    word.run(sequence(delay(0.8), show(), together(fadeIn(0.15), easeBackOut(scaleTo(0.35, 1))), delay(0.9),
                      fadeOut(0.2), hide(), call(std::move(then))));
}

// ---- The display ----

Vec2 GameScene::getLimitStepPosition() const {
    return limitStep->worldPosition();
}

void GameScene::updateLimitStep(int steps) {
    remainSteps = steps;
    limitStep->setText(std::to_string(steps));
}
