// How much of the diary this player can read.
#pragma once

struct DiaryRecord;

bool isRecordOpen(int cityId, const DiaryRecord& record);
// Whether this stage opens a record for which the diary should open by itself. Returns true only once for
// each.
bool checkNewBranchRecord(int cityId, int buildingId, int buildingLevel);
