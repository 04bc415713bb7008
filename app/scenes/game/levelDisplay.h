// The display around the board: score, star bar, steps and goals. It shows what it is told and knows no
// rules.
//
// Whatever flies over it, and whatever else a run waits for, hangs on `flights()`. A new run gets a new one,
// so that nothing of the old run acts on it.
#pragma once

#include "app/game/model/goal.h"
#include "engine/layout/clipPlayer.h"
#include "engine/stage/node.h"

#include <array>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Button;
class Label;
class PercentBar;

// Siblings of the display's own parts
struct DisplayOrder {
    static constexpr int FLIGHTS = 500;
    static constexpr int MASK = 999; // while the player aims
    static constexpr int ABOVE_MASK = 1001;
    static constexpr int NOTICE = 1024;
};

// How full the bar is with that score, in per cent. It jumps where the stars stand.
double starBarPercent(int score, const std::array<int, 3>& thresholds);

class LevelDisplay {
public:
    LevelDisplay(Node& rootView, bool isInfiniteMode);

    Node& node() const { return *uiNode; }
    Node& world() const;
    Node& flights() const { return *flightNode; }
    // One of its buttons, also while the tutorial has lifted it out of the display.
    Button& button(std::string_view name);
    // Adds a layout that plays once in the middle of the screen.
    void playOnce(std::string_view layout, int order);

    // Ends all that a run has left over.
    void reset();

    // ---- Steps ----
    void updateLimitStep(int steps);
    Label& stepLabel() const { return *limitStep; }
    std::function<void()> onUpdateLimitStep;
    // New steps fly to the counter, from where they were won or from the middle. `stepsLeft` is asked when
    // they land, and counts them.
    void playAddStepAnimation(int steps, const std::string& text, std::optional<Vec2> source,
                              std::function<int()> stepsLeft, std::function<void()> done);
    void playRemainStepWarningAnimation();
    void stopRemainStepWarningAnimation();

    // ---- Score and stars ----
    void updateScore(int score);
    Label& scoreLabel() const { return *scoreNode; }
    void setStars(const std::array<int, 3>& thresholds);

    // ---- Goals ----
    void setLevelName(const std::string& number, const std::string& levelName);
    // Their slots wait above the display until `landGoal` brings each one down.
    void setGoals(const std::vector<Goal>& goals);
    Vec2 goalIconPlace(size_t goal) const; // in the world, as it is now
    void landGoal(size_t goal, double after, std::function<void()> landed);
    std::vector<Vec2> goalRestPlaces() const; // in the world
    void updateTargetInfo(const std::vector<Goal>& goals);
    // A number goes down, with a pulse.
    void updateGoal(size_t goal, int remain);
    void playGoalCollected(size_t goal);
    void pulseGoalIcon(size_t goal);

private:
    struct GoalSlot {
        Node* view;
        Node* icon;
        Label* count;
        Node* tick;
        double restY;
        RunningAction squashing;
        RunningAction pulsing;
        TouchListening tapping;
    };
    void showStars(int score);
    void squash(GoalSlot& slot, double iconDepth);

    NodePtr uiNode;
    NodePtr flightNode;
    std::map<std::string, Button*, std::less<>> buttons;
    const bool isInfiniteMode;
    Label* limitStep;
    Label* scoreNode;
    int lastScore = 0;
    std::array<int, 3> starScoreInfo{};
    std::array<bool, 3> gotStars{};
    std::array<ClipPlayer, 3> starClips;
    std::vector<GoalSlot> targetView;
    bool showingRemainStepWarning = false;
};
