// Which word of praise a won level gets: the table `config/winTextConfig.json`, and the rules around it.
#pragma once

#include <map>
#include <string>
#include <vector>

struct WinTextConfig {
    int defaultNthChallenge = 5;      // the try that is praised
    std::map<int, int> nthChallenges; // by level id, where it is another one
    std::vector<std::string> newbieTexts;

    int nthChallenge(int levelId) const;
};
WinTextConfig readWinTextConfig();

struct Win {
    int levelId = 0;
    int score = 0;
    int remainStep = 0;
    int numLevelFail = 0;          // before it
    std::vector<int> friendScores; // the player's own best may be among them
};
// A picture, or nothing where there is no word.
std::string chooseWinText(const WinTextConfig& config, const Win& win);
