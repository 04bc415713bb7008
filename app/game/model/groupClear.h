// Clears a tapped group, hits what is beside it, and counts the score. Also holds the functions with which
// all other rules clear cells.
#pragma once

#include "app/game/define/commands/compositeCommands.h"
#include "app/game/model/boardQueries.h"
#include "app/game/model/clearTest.h"

#include <memory>

class LevelModel;

// These clear cells or elements, and return what was hit, in this order; each element is followed by those
// that were cleared with it. `level` is GROUP_CLEAR or BLAST_CLEAR. Vines beside the cells are hit as well.
// Ropes that are cut are added to `parent`, if there is one.
ElementList clearGrids(LevelModel& model, const GridList& grids, int level, ElementColor color,
                       const std::shared_ptr<Parallax>& parent = nullptr);
ElementList clearElements(LevelModel& model, const ElementList& elements, int level, ElementColor color);
ElementList forceClearGrid(LevelModel& model, GridPos grid,
                           const std::shared_ptr<Parallax>& parent = nullptr);
void hitVines(LevelModel& model, const GridList& grids);

// Shows points at a cell after `delay` seconds, and adds them to the score of the round: 50 for each element,
// and the extra points of some elements.
CommandPtr makeScoreCommand(LevelModel& model, GridPos grid, ElementColor color, const ElementList& cleared,
                            double delay = 0, int bonus = 0);
CommandPtr makeCentreScoreCommand(LevelModel& model, const ElementList& cleared, double delay = 0);
// Includes the bonus for the type of bomb.
CommandPtr makeBombScoreCommand(LevelModel& model, const BaseElement& bomb, const ElementList& cleared,
                                double delay);
int sumExtraScores(const ElementList& elements);
int getBlastScore(const ElementList& cleared);

// Adds a NormalClear command for each element.
void addNormalClears(CompositeCommand& parent, const ElementList& elements);

// A group clear while its commands are being put together.
struct GroupClear {
    GridPos grid; // the tapped cell
    ElementPtr clickedElement;
    ClearInfoType type;
    ElementList cleared; // elements of the group itself
    std::shared_ptr<Parallax> parallax;
    int score = 0;
};

// `testClear` must have accepted this tap.
void clearGroup(LevelModel& model, GridPos tapped, const ClearTest& test);
// Shows the points of the group at the tapped cell.
CommandPtr makeGroupScoreCommand(LevelModel& model, const GroupClear& clear);
