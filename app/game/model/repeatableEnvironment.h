// The machine as tests and tools give it to the rules: the same seed gives the same game, on any machine. Its
// clock only moves when it is read, so that searches that give up after some time always give up at the same
// try.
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

    // One frame; false when nothing waits for the next one.
    bool runFrame();
    void runFrames();
    // What a player does who leaves the level.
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
