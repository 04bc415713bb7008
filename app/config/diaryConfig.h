// The diary of the journey: the table `config/diaryConfig.json`. Each city has records, which open as the
// player gets on there, and a photo of each finished building.
#pragma once

#include "app/boot/readAssets.h"
#include "app/language/twinText.h"
#include "base/current.h"

#include <vector>

struct DiaryRecord {
    // The record opens when this level has been passed and this building has reached this stage. A condition
    // that is 0 is always met.
    int maxPassedLevelId = 0;
    int buildingId = 0;
    int buildingLevel = 0;
    std::string writer; // name of the friend who wrote it
    int sketch = 1;     // number of the sketch of that building
    TwinText text;

    // A record that waits only for a building opens the diary by itself.
    bool isBranch() const { return buildingId != 0 && maxPassedLevelId == 0; }
};

struct DiaryPhoto {
    TwinText name;
    std::string friendInFront;
    TwinText text;
};

struct CityDiary {
    std::vector<DiaryRecord> records;
    std::vector<DiaryPhoto> photos; // one for each building
};

class DiaryConfig final : public Current<DiaryConfig> {
public:
    static constexpr int RECORDS_ON_PAGE = 3;

    const CityDiary* getCity(int cityId) const; // or null

private:
    void read();

    std::vector<CityDiary> cities;
    Connection reading = readAssets([this] { read(); });
};
inline DiaryConfig& diaryConfig() {
    return DiaryConfig::alive();
}
