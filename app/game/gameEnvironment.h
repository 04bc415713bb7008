// Connects the board's rules with the engine.
#pragma once

#include "app/game/define/rulesEnvironment.h"

class Node;

class GameEnvironment final : public RulesEnvironment {
public:
    // Whatever runs over several frames ends when `levelNode` leaves the stage.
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
