// One attempt at a level, from the place where the player asks for it to the place where the result is told.
//
// Whoever asks for a level makes the record, the windows before the level fill in what the player chose, and
// the level writes how it ended. All of them share the one record; a replay goes on with the same one.
#pragma once

#include "app/game/model/goal.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/stat/statService.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

struct InfiniteModeConfig;

enum class PlayMode { NORMAL, INFINITE };
enum class ExitStatus { VICTORY, LOSE, ESCAPE };

// An item that the player takes into the level.
struct SelectedProp {
    bool isSelected = false;
    bool isStocked = false; // it comes out of the bag; any other was paid on the spot
    int itemId = 0;         // 0 while its place is locked
};
// The places for them.
enum SelectedPropSlot { MORE_STEPS_PROP, REARRANGE_PROP, BOMB_PROP, NUM_SELECTED_PROPS };

// A friend who adds to the score of an infinite run.
struct Helper {
    int64_t accountId = 0;
    int addition = 0; // percent
    int headImage = 1;
    std::string nickname;
};

struct EnterArgs {
    int levelId = 0;  // 0 in an infinite run, and for a design as such
    int designId = 0; // for those who make levels: this design, and nothing there is recorded
    bool isFirstPlay = false;
    int maxStar = 0; // the best before this attempt
    std::array<SelectedProp, NUM_SELECTED_PROPS> selectedProps;
    std::vector<int> friendScores; // in this level, the player's own among them

    // Of an infinite run
    std::shared_ptr<const InfiniteModeConfig> infiniteModeConfig;
    int myScore = 0;
    int myRankInFriends = 999999;
    std::vector<Helper> friendsChosen;
};

// Every end replaces it whole.
struct ExitArgs {
    ExitStatus status = ExitStatus::ESCAPE;
    int remainStep = 0;
    int star = 0;
    int score = 0;
    int numLevelFailAndEscape = 0; // before this attempt, since the last win
    int numLevels = 0;             // the map reached in an infinite run, from 1 on
    std::vector<LogExitLevel::RemainGoal> remainGoal;

    // Of a victory
    int numLevelFail = 0;
    bool isNextLevel = false; // the level had not been passed before
    std::vector<AwardItem> awardItems;
};

struct GameArgs {
    PlayMode mode = PlayMode::NORMAL;
    bool isReplay = false; // asked for in the pause, behind which the level still runs
    bool isSelectRecommendProp = false;

    // Why the level was lost
    bool isPoison = false;
    bool isVinesGrowTop = false;
    bool isLevelDead = false;
    std::vector<Goal> goals;

    EnterArgs enterArgs;
    ExitArgs exitArgs;
};
using GameArgsPtr = std::shared_ptr<GameArgs>;

// A fresh record for an attempt. A design as such is for those who make levels.
GameArgsPtr makeLevelArgs(int levelId);
GameArgsPtr makeDesignArgs(int designId);
GameArgsPtr makeInfiniteArgs();
