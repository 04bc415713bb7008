// What hit elements set off once the clears are through: satchel charges and eggs change jewels, butterflies
// clear what the goals need.
#pragma once

class LevelModel;

void checkClearedSatchelCharges(LevelModel& model);
void checkClearedEgges(LevelModel& model);
void checkClearedButterflies(LevelModel& model);
