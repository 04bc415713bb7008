// Makes the board's elements, and draws their colours so that no colour becomes too rare.
#pragma once

#include "app/game/define/chance.h"
#include "app/game/define/elementSpec.h"
#include "app/game/define/entityPtr.h"
#include "app/game/define/gridPos.h"
#include "app/game/define/rulesEnvironment.h"

#include <vector>

class LevelModel;

// The colours of elements that are on the board at the start have other weights than those of later elements.
enum class Draw { START, LATER };

// Makes an element that isn't in a cell yet. A jewel, a box or coloured snow without a colour gets a random
// one.
ElementPtr createElement(LevelModel& model, const ElementSpec& spec, Draw draw = Draw::LATER);
// Makes the next element for a supply point.
ElementPtr supplyElement(LevelModel& model, GridPos supplyPoint);

// Half of the draws go to colours that are rare on the board, if there are any.
ElementColor drawColor(LevelModel& model, Draw draw);
std::vector<ElementColor> getScarceColors(const LevelModel& model, Draw draw);
void countColor(LevelModel& model, ElementColor color);
void uncountColor(LevelModel& model, ElementColor color);
// Does nothing for other elements than jewels, boxes and coloured snow.
void uncountElementColor(LevelModel& model, const BaseElement& element);

// Returns ROW_BOMB or COLUMN_BOMB at random.
ElementType drawLineBombType(RulesEnvironment& environment);

// These keep the lists of elements that act after each round, and of bombs.
void registerElement(LevelModel& model, const ElementPtr& element);
void unregisterDeadElement(LevelModel& model, const BaseElement& element);
void addToBombList(LevelModel& model, const ElementPtr& element);
void removeFromBombList(LevelModel& model, const BaseElement& element);
