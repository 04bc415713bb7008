// The help that the board shows: the idle hint, what a finger would clear, and what counts for a goal.
#pragma once

#include "app/game/define/entityPtr.h"
#include "app/game/define/gridPos.h"
#include "engine/stage/node.h"

#include <functional>
#include <vector>

class LevelModel;
class LevelView;

// A finger that rests on the board.
struct PressedGroup {
    const LevelModel* levelModel = nullptr;
    GridPos grid;
    std::vector<GridPos> darkElements;       // the group
    std::vector<GridPos> levelTwoElements;   // what its clear would hit besides
    std::vector<NodePtr> targetEffects = {}; // the marks on those, while they are shown
};

class BoardHints {
public:
    explicit BoardHints(LevelView& view) : levelView(view) {}

    // After a while without a move, a good group wobbles. The finder is asked only then.
    void updateClearHint(std::function<std::vector<int>()> findHintElementIds);
    void disableClearHint();

    void enableSelectedEffect(const PressedGroup& group, bool dark);
    void enableTargetEffect(PressedGroup& group, bool on);
    void showGoalElements(const ElementList& elements);

    // Room for the effects of bombs that touch, which hide while a move plays.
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
