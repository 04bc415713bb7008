// The help that the board shows: a hint when the player does nothing, what a resting finger would clear, and
// which elements count for a goal.
#pragma once

#include "app/game/define/entityPtr.h"
#include "app/game/define/gridPos.h"
#include "engine/stage/node.h"

#include <functional>
#include <vector>

class LevelModel;
class LevelView;

// What a finger would clear that rests on the board.
struct PressedGroup {
    const LevelModel* levelModel = nullptr;
    GridPos grid;
    std::vector<GridPos> darkElements;       // the group under the finger
    std::vector<GridPos> levelTwoElements;   // what the bombs in it would hit
    std::vector<NodePtr> targetEffects = {}; // the marks on these elements
};

class BoardHints {
public:
    explicit BoardHints(LevelView& view) : levelView(view) {}

    // After a while without a move, a good group wobbles. The function that finds one is only called then.
    void updateClearHint(std::function<std::vector<int>()> findHintElementIds);
    void disableClearHint();

    void enableSelectedEffect(const PressedGroup& group, bool dark);
    void enableTargetEffect(PressedGroup& group, bool on);
    void showGoalElements(const ElementList& elements);

    // Holds the effects of touching bombs, which are hidden while a move plays.
    Node& getBlendableEffectContainer();
    void hideBlendableEffect();
    void showBlendableEffect();

private:
    LevelView& levelView;
    Timer hintTimer;
    std::vector<int> hintedIds;
    std::vector<RunningAction> wobbles;
    Node* blendableEffectContainer = nullptr;
};
