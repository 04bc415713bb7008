// The machine as the game gives it to the board's rules.
#pragma once

#include "app/game/define/rulesEnvironment.h"

class Node;

class GameEnvironment final : public RulesEnvironment {
public:
    // What runs over frames ends when `levelNode` leaves the stage.
    explicit GameEnvironment(Node& levelNode) : level(levelNode) {}

    int random(int low, int high) override;
    void reseed() override;
    double processorTime() override;
    void everyFrame(std::function<bool(double)> step) override;
    void setFrameInterval(double seconds) override;
    void log(const std::string& line) override;
    bool isUsedCdkey(int cdkey) override;

private:
    Node& level;
};
