// Clears: of a tapped group, with the hits on what stands beside it and its score; and the clears of cells
// that every other rule is made of.
#pragma once

#include "app/game/define/commands/compositeCommands.h"
#include "app/game/model/boardQueries.h"
#include "app/game/model/clearTest.h"

#include <memory>

class LevelModel;

// Each clears what it says and answers what was hit, in order; each element is followed by those that went
// with it. `level` is GROUP_CLEAR or BLAST_CLEAR. Vines beside the cells are hit, too. The parent, if there
// is one, gets the ropes that the clear cuts.
ElementList clearGrids(LevelModel& model, const GridList& grids, int level, ElementColor color,
                       const std::shared_ptr<Parallax>& parent = nullptr);
ElementList clearElements(LevelModel& model, const ElementList& elements, int level, ElementColor color);
ElementList forceClearGrid(LevelModel& model, GridPos grid,
                           const std::shared_ptr<Parallax>& parent = nullptr);
void hitVines(LevelModel& model, const GridList& grids);

// Shows points at a cell after `delay` seconds, and adds them to the round's score: 50 an element, and what
// the elements bring themselves.
CommandPtr makeScoreCommand(LevelModel& model, GridPos grid, ElementColor color, const ElementList& cleared,
                            double delay = 0, int bonus = 0);
CommandPtr makeCentreScoreCommand(LevelModel& model, const ElementList& cleared, double delay = 0);
// With the bonus of the bomb's type.
CommandPtr makeBombScoreCommand(LevelModel& model, const BaseElement& bomb, const ElementList& cleared,
                                double delay);
int sumExtraScores(const ElementList& elements);
int getBlastScore(const ElementList& cleared);

// NormalClear for each element.
void addNormalClears(CompositeCommand& parent, const ElementList& elements);

// The group clear while it is being built.
struct GroupClear {
    GridPos grid; // the tapped cell
    ElementPtr clickedElement;
    ClearInfoType type;
    ElementList cleared; // the group's own
    std::shared_ptr<Parallax> parallax;
    int score = 0;
};

// A tap that `testClear` has accepted.
void clearGroup(LevelModel& model, GridPos tapped, const ClearTest& test);
// The group's points, at the tapped cell.
CommandPtr makeGroupScoreCommand(LevelModel& model, const GroupClear& clear);
