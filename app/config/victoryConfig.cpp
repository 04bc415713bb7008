#include "app/config/victoryConfig.h"

#include "app/config/dataTable.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr int FIRST_AMONG_FRIENDS = 100, LEAST_PRAISED = 50;

// How many percent of the friends the score beats, rounded down to tens. The list may include the player's
// own score, so one score isn't counted.
int exceedFriendsPercent(const Win& win) {
    const int friends = static_cast<int>(win.friendScores.size());
    if (friends < 2)
        return 0;
    const int beaten = static_cast<int>(
        std::ranges::count_if(win.friendScores, [&](int score) { return win.score >= score; }));
    return beaten == 0 ? 0 : 10 * (10 * (beaten - 1) / (friends - 1));
}

} // namespace

int WinTextConfig::nthChallenge(int levelId) const {
    const auto own = nthChallenges.find(levelId);
    return own == nthChallenges.end() ? defaultNthChallenge : own->second;
}

WinTextConfig readWinTextConfig() {
    WinTextConfig config;
    readTable("config/winTextConfig.json", [&config](const SourceValue& table, Faults& faults) {
        Properties entries(table, faults);
        config.defaultNthChallenge = entries.whole("defaultNthChallenge", 1, 1000, 5);
        for (const SourceValue& level : entries.entries("nthChallenges"))
            config.nthChallenges[std::atoi(level.key.c_str())] = static_cast<int>(level.number);
        for (const SourceValue& picture : entries.list("newbieTexts"))
            config.newbieTexts.push_back(picture.text);
    });
    return config;
}

std::string chooseWinText(const WinTextConfig& config, const Win& win) {
    const std::string words = "gameEffect/win/win_wenZi_";
    if (win.levelId >= 1 && win.levelId <= static_cast<int>(config.newbieTexts.size()))
        return config.newbieTexts[static_cast<size_t>(win.levelId) - 1];
    const int percent = exceedFriendsPercent(win);
    if (percent >= FIRST_AMONG_FRIENDS)
        return words + "ExceedsFriends_first.png";
    if (win.remainStep == 0)
        return words + "lastStep.png";
    if (win.numLevelFail + 1 == config.nthChallenge(win.levelId))
        return words + "default.png";
    return percent >= LEAST_PRAISED ? words + "ExceedsFriends_" + std::to_string(percent) + ".png" : "";
}
