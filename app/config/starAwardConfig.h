// What the stars of all levels together bring: the milestones of the table `config/starAwardConfig.json`.
#pragma once

#include "app/boot/bootloader.h"
#include "app/config/awardItem.h"
#include "base/current.h"

#include <vector>

struct StarAward {
    int starNum = 0; // the stars that it needs
    AwardItem award;
};

class StarAwardConfig final : public Current<StarAwardConfig> {
public:
    const std::vector<StarAward>& getList() const { return milestones; } // with ever more stars

private:
    void read();

    std::vector<StarAward> milestones;
    Connection reading = bootloader().readAssets([this] { read(); });
};
inline StarAwardConfig& starAwardConfig() {
    return StarAwardConfig::alive();
}
