// Chooses the words of praise for a won level, by the table `config/winTextConfig.json`.
#pragma once

#include <map>
#include <string>
#include <vector>

struct WinTextConfig {
    int defaultNthChallenge = 5;      // a win at this attempt has words of praise for itself
    std::map<int, int> nthChallenges; // by level id, for levels where it is another attempt
    std::vector<std::string> newbieTexts;

    int nthChallenge(int levelId) const;
};
WinTextConfig readWinTextConfig();

struct Win {
    int levelId = 0;
    int score = 0;
    int remainStep = 0;
    int numLevelFail = 0;          // lost attempts before this win
    std::vector<int> friendScores; // may include the player's own best score
};
// The path of the picture with the praise; empty when there is no praise.
std::string chooseWinText(const WinTextConfig& config, const Win& win);
