#include "app/game/model/conversions.h"

// The plain elements set off nothing. These come with the creatures.
void checkClearedSatchelCharges(LevelModel&) {}
void checkClearedEgges(LevelModel&) {}
void checkClearedButterflies(LevelModel&) {}
