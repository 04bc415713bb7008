/*
 * Shows the victory window over a freshly opened level, with stars, scores and friends' scores
 * that differ by state. A state changes the level's arguments after the level has opened and
 * before the window is pushed.
 */
#include "app/ui/game/victoryUI.h"
#include "app/attempt/gameArgs.h"
#include "app/scenes/game/gameScene.h"
#include "app/screens/uiManager.h"
#include "tools/windowStates/windowStates.h"

namespace {
// How long a state rests: SHOW unless it asks for another time, as the one in which nobody taps
// does.
constexpr double SHOW = 3.2, LEFT_ALONE = 7.8; // seconds
constexpr double LONGEST_FRAME = 8;
} // namespace

WindowStates victoryStates() {
    struct Win {
        int levelId;
        int maxStar;
        ExitArgs exit;
        std::vector<int> friendScores;
    };
    const auto state = [](const char* name, const Win& win, double rest = SHOW) {
        const auto open = [win] {
            const GameArgsPtr args = makeLevelArgs(win.levelId);
            openLevelBelow(args);
            // args points to the same object that was handed to the level, so the result can still
            // be filled in now.
            args->enterArgs.maxStar = win.maxStar;
            args->enterArgs.friendScores = win.friendScores;
            args->exitArgs = win.exit;
            // Has to follow the copy of win.exit, which would overwrite the status.
            args->exitArgs.status = ExitStatus::VICTORY;
            uiManager().pushUi<VictoryUI>();
        };
        return WindowState{name, open, rest, LONGEST_FRAME};
    };
    return {
        state("first win", {1, 0, {.remainStep = 3, .star = 3, .score = 9000, .isNextLevel = true}, {}}),
        state("nobody taps", {2, 0, {.remainStep = 3, .star = 1, .score = 2000, .isNextLevel = true}, {}},
              LEFT_ALONE),
        state("ahead of friends",
              {14, 0, {.remainStep = 2, .star = 2, .score = 250, .isNextLevel = true}, {100, 200, 300}}),
        state("again, on the last step", {12, 1, {.star = 1, .score = 1500}, {}}),
        state("again, all stars", {12, 3, {.remainStep = 2, .star = 3, .score = 9000}, {100, 200}}),
        state("no star", {13, 0, {.remainStep = 4, .score = 10, .isNextLevel = true}, {}}),
    };
}
