// Rewards for the stars of all levels together: the table `config/starAwardConfig.json`.
#pragma once

#include "app/boot/readAssets.h"
#include "app/config/awardItem.h"
#include "base/current.h"

#include <vector>

struct StarAward {
    int starNum = 0; // how many stars the player needs
    AwardItem award;
};

class StarAwardConfig final : public Current<StarAwardConfig> {
public:
    const std::vector<StarAward>& getList() const { return milestones; } // in ascending order of stars

private:
    void read();

    std::vector<StarAward> milestones;
    Connection reading = readAssets([this] { read(); });
};
inline StarAwardConfig& starAwardConfig() {
    return StarAwardConfig::alive();
}
