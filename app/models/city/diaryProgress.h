// How far the diary of the journey is open for this player.
#pragma once

struct DiaryRecord;

bool isRecordOpen(int cityId, const DiaryRecord& record);
// Whether this stage brings a record that the diary hasn't opened for yet. Answers true only once.
bool checkNewBranchRecord(int cityId, int buildingId, int buildingLevel);
