// One board in play: its rules and its view and, in an infinite run, its place in the chain of maps. The view
// leaves the stage when this object ends.
#pragma once

#include "app/game/gameEnvironment.h"
#include "app/game/levelView.h"
#include "app/game/model/levelControler.h"

#include <memory>
#include <vector>

class LevelBoard {
public:
    LevelBoard(const LevelSetup& setup, LevelHud& display, Node& world);
    ~LevelBoard();
    LevelBoard(const LevelBoard&) = delete;

    LevelModel& getModel() { return controler->getModel(); }
    LevelView& getView() { return *view; }

    const std::shared_ptr<const LevelDesign> design;

    // ---- Of an infinite run ----
    int nextLevelMapId = 0; // chosen when this map is made
    bool isNextRewardLevel = false;
    std::vector<GridPos> extraPath; // cells from the exit to the next map; empty until they are known
    // The number of rounds that a reward map lasts.
    int rewardLimit = 0;
    int rewardRound = 0;
    int remainRewardRounds() const { return rewardLimit - rewardRound; }

private:
    const std::shared_ptr<LevelView> view;
    GameEnvironment environment{*view};

public:
    const std::unique_ptr<LevelControler> controler;
};
