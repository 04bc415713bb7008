// What elements do after they were hit: satchel charges and eggs change jewels, and butterflies clear what
// the goals need.
#pragma once

class LevelModel;

void checkClearedSatchelCharges(LevelModel& model);
void checkClearedEgges(LevelModel& model);
void checkClearedButterflies(LevelModel& model);
