// How the board makes its elements, and the balance of colours by which it draws the colours of new ones.
#pragma once

#include "app/game/define/chance.h"
#include "app/game/define/elementSpec.h"
#include "app/game/define/entityPtr.h"
#include "app/game/define/gridPos.h"
#include "app/game/define/rulesEnvironment.h"

#include <vector>

class LevelModel;

// Colours are drawn with one weight for what stands on the board at the start, and with another for all that
// comes later.
enum class Draw { START, LATER };

// A new element that stands in no cell yet. A jewel, a box or coloured snow without a colour gets a drawn
// one.
ElementPtr createElement(LevelModel& model, const ElementSpec& spec, Draw draw = Draw::LATER);
// The next element that enters the board at a supply point.
ElementPtr supplyElement(LevelModel& model, GridPos supplyPoint);

// Half of the draws go to colours that are short on the board, if there are any.
ElementColor drawColor(LevelModel& model, Draw draw);
std::vector<ElementColor> getScarceColors(const LevelModel& model, Draw draw);
void countColor(LevelModel& model, ElementColor color);
void uncountColor(LevelModel& model, ElementColor color);
// Only jewels, boxes and coloured snow are counted.
void uncountElementColor(LevelModel& model, const BaseElement& element);

// ROW_BOMB or COLUMN_BOMB, whichever chance picks.
ElementType drawLineBombType(RulesEnvironment& environment);

// The lists of elements that take turns, and of bombs.
void registerElement(LevelModel& model, const ElementPtr& element);
void unregisterDeadElement(LevelModel& model, const BaseElement& element);
void addToBombList(LevelModel& model, const ElementPtr& element);
void removeFromBombList(LevelModel& model, const BaseElement& element);
