// The display around the board: score, star bar, steps and goals. It shows what it is given, and knows no
// rules.
//
// Whatever flies over the display, and whatever else an attempt waits for, runs on the node `flights()`. A
// new attempt gets a new node, so that nothing of the old one affects it.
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

// The drawing order of nodes that are added beside the display's own parts.
struct DisplayOrder {
    static constexpr int FLIGHTS = 500;
    static constexpr int MASK = 999; // darkens the display while the player aims an item
    static constexpr int ABOVE_MASK = 1001;
    static constexpr int NOTICE = 1024;
};

// How full the star bar is at this score, in percent. At the score of each star it jumps over the star's
// picture.
double starBarPercent(int score, const std::array<int, 3>& thresholds);

class LevelDisplay {
public:
    LevelDisplay(Node& rootView, bool isInfiniteMode);

    Node& node() const { return *uiNode; }
    Node& world() const;
    Node& flights() const { return *flightNode; }
    // A button of the display, even while the tutorial has lifted it out.
    Button& button(std::string_view name);
    // Adds a layout that plays once in the middle of the screen.
    void playOnce(std::string_view layout, int order);

    // Removes everything that is left of the last attempt.
    void reset();

    // ---- Steps ----
    void updateLimitStep(int steps);
    Label& stepLabel() const { return *limitStep; }
    std::function<void()> onUpdateLimitStep;
    // Lets new steps fly to the counter, from where they were won or from the middle. When they land,
    // `stepsLeft` is called for the new number.
    void playAddStepAnimation(const std::string& text, std::optional<Vec2> source,
                              std::function<int()> stepsLeft, std::function<void()> done);
    void playRemainStepWarningAnimation();
    void stopRemainStepWarningAnimation();

    // ---- Score and stars ----
    void updateScore(int score);
    Label& scoreLabel() const { return *scoreNode; }
    void setStars(const std::array<int, 3>& thresholds);

    // ---- Goals ----
    void setLevelName(const std::string& number, const std::string& levelName);
    // The slots of the goals wait above the display until `landGoal` brings each one down.
    void setGoals(const std::vector<Goal>& goals);
    Vec2 goalIconPlace(size_t goal) const; // where the icon is at this moment, in the world
    void landGoal(size_t goal, double after, std::function<void()> landed);
    std::vector<Vec2> goalRestPlaces() const; // where the icons will be in the end, in the world
    void updateTargetInfo(const std::vector<Goal>& goals);
    // Lowers the number of a goal, with a pulse.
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
