// One attempt at a level, from the moment when the player asks for it until its result is shown.
//
// The code that opens a level makes this record. The windows before the level add what the player chooses,
// and the level writes how it ended. All of them share the same record, and a replay uses it again.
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
    bool isStocked = false; // taken from the bag; any other was paid on the spot
    int itemId = 0;         // 0 while its place is locked
};
// The order of `EnterArgs::selectedProps`.
enum SelectedPropSlot { MORE_STEPS_PROP, REARRANGE_PROP, BOMB_PROP, NUM_SELECTED_PROPS };

// A friend who adds to the score of an infinite run.
struct Helper {
    int64_t accountId = 0;
    int addition = 0; // percent added to the score
    int headImage = 1;
    std::string nickname;
};

struct EnterArgs {
    int levelId = 0;  // 0 in an infinite run, and when a maker opens a design directly
    int designId = 0; // set when a maker opens this design directly; then nothing is recorded
    bool isFirstPlay = false;
    int maxStar = 0; // the most stars won before this attempt
    std::array<SelectedProp, NUM_SELECTED_PROPS> selectedProps;
    std::vector<int> friendScores; // the friends' best scores in this level, the player's own among them

    // Only for an infinite run
    std::shared_ptr<const InfiniteModeConfig> infiniteModeConfig;
    int myScore = 0;
    int myRankInFriends = 999999;
    // Those who have agreed to help. Each visit to the harbour makes a new list, since an answer may come
    // when the player is back there.
    std::shared_ptr<std::vector<Helper>> friendsChosen = std::make_shared<std::vector<Helper>>();
};

// How the attempt ended. Whoever ends it replaces the whole struct, so that nothing of an earlier end is
// left.
struct ExitArgs {
    ExitStatus status = ExitStatus::ESCAPE;
    int remainStep = 0;
    int star = 0;
    int score = 0;
    int numLevelFailAndEscape = 0; // lost or left attempts since the last win, without this one
    int numLevels = 0;             // infinite run: the number of the map that was reached, from 1 on
    std::vector<LogExitLevel::RemainGoal> remainGoal;

    // Only after a victory
    int numLevelFail = 0;
    bool isNextLevel = false; // won for the first time
    std::vector<AwardItem> awardItems;
};

struct GameArgs {
    PlayMode mode = PlayMode::NORMAL;
    bool isReplay = false; // asked for in the pause window, behind which the old attempt still runs
    bool isSelectRecommendProp = false;
    bool isAuto = false; // the game leads on to this level by itself, and the player hasn't asked for it yet

    // Why the level was lost, for the window that tells the player
    bool isPoison = false;
    bool isVinesGrowTop = false;
    bool isLevelDead = false;
    std::vector<Goal> goals;

    EnterArgs enterArgs;
    ExitArgs exitArgs;
};
using GameArgsPtr = std::shared_ptr<GameArgs>;

// Each makes a new record for one attempt. Designs are opened directly only by those who make levels.
GameArgsPtr makeLevelArgs(int levelId);
GameArgsPtr makeDesignArgs(int designId);
GameArgsPtr makeInfiniteArgs();
