// Says which design each level uses, and to which city it belongs: the tables `config/levelConfig.json` and
// `config/mapConfig.json`.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

constexpr int UNOPEN_NORMAL_LEVEL_ID = 0; // stands for no level
constexpr int NORMAL_LEVEL_ID_END = 420;  // normal levels have the ids from 1 to this
constexpr int HIDE_LEVEL_ID_START = 10000;
constexpr int HIDE_LEVEL_ID_END = 10023;

constexpr bool isNormalLevel(int64_t levelId) {
    return levelId >= 1 && levelId <= NORMAL_LEVEL_ID_END;
}
constexpr bool isHideLevel(int64_t levelId) {
    return levelId >= HIDE_LEVEL_ID_START && levelId <= HIDE_LEVEL_ID_END;
}

struct LevelRow {
    int fileId = 0; // id of the design
};

// A hidden level opens when a certain normal level has been passed.
struct HideLevel {
    int levelId = 0;
    int limitLevelId = 0;
};

struct CityLevels {
    int head = 0; // first and last normal level of the city
    int tail = 0;
    std::vector<HideLevel> hideLevels;
};

struct LevelTable {
    std::map<int, LevelRow> levels; // by level id
    std::vector<CityLevels> cities; // in the order of the journey
    std::vector<std::string> faults;
};

// When the tables have faults, whatever is correct in them is still returned.
LevelTable readLevelTable(std::string_view levels, std::string_view cities);
