// Random numbers and clocks for tests and tools. The same seed leads to the same game on every machine. The
// clock only moves when it is read, so that searches with a time limit always stop at the same point.
#pragma once

#include "app/game/define/rulesEnvironment.h"

#include <random>
#include <set>
#include <string>
#include <vector>

class RepeatableEnvironment final : public RulesEnvironment {
public:
    explicit RepeatableEnvironment(unsigned seed = 1) : chance(seed) {}

    int random(int low, int high) override;
    double processorTime() override { return time += 0.001; }
    void everyFrame(std::function<bool(double)> step) override { steps.push_back(std::move(step)); }
    void setFrameInterval(double seconds) override { frameInterval = seconds; }
    void log(const std::string& line) override { logged.push_back(line); }
    bool isUsedCdkey(int cdkey) override { return usedCdkeys.contains(cdkey); }

    // Runs one frame. Returns false when nothing is waiting for the next one.
    bool runFrame();
    void runFrames();
    // Does what happens when a player leaves the level.
    void dropFrames() { steps.clear(); }

    double getFrameInterval() const { return frameInterval; }
    const std::vector<std::string>& getLogged() const { return logged; }

    std::set<int> usedCdkeys;

private:
    std::mt19937 chance;
    double time = 0;
    double frameInterval = 1.0 / 60;
    std::vector<std::function<bool(double)>> steps;
    std::vector<std::string> logged;
};
