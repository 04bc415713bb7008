#include "app/models/levels/starAwardHelper.h"

#include "app/config/starAwardConfig.h"
#include "app/models/levels/levelInfo.h"

#include <algorithm>

const StarAward& getNextAwardConfig() {
    static constexpr StarAward NONE;
    const auto& milestones = starAwardConfig().getList();
    const auto next =
        std::ranges::upper_bound(milestones, levelInfo().getLastStarAwardNum(), {}, &StarAward::starNum);
    if (next != milestones.end())
        return *next;
    return milestones.empty() ? NONE : milestones.back();
}

int getNextAwardStarNum() {
    return getNextAwardConfig().starNum;
}

int countClaimedAwards() {
    const int last = levelInfo().getLastStarAwardNum();
    return static_cast<int>(std::ranges::count_if(
        starAwardConfig().getList(), [last](const StarAward& award) { return award.starNum <= last; }));
}

bool canGetAward() {
    const int next = getNextAwardStarNum();
    return next > levelInfo().getLastStarAwardNum() && next <= levelInfo().getTotalStar();
}
