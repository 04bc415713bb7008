// Which level is which design, and which city it belongs to: the tables `config/levelConfig.json` and
// `config/mapConfig.json` of the assets.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

constexpr int UNOPEN_NORMAL_LEVEL_ID = 0; // no level
constexpr int NORMAL_LEVEL_ID_END = 420;  // normal levels begin at 1
constexpr int HIDE_LEVEL_ID_START = 10000;
constexpr int HIDE_LEVEL_ID_END = 10023;

constexpr bool isNormalLevel(int64_t levelId) {
    return levelId >= 1 && levelId <= NORMAL_LEVEL_ID_END;
}
constexpr bool isHideLevel(int64_t levelId) {
    return levelId >= HIDE_LEVEL_ID_START && levelId <= HIDE_LEVEL_ID_END;
}

struct LevelRow {
    int fileId = 0;        // the design
    std::string levelName; // the key of a text; empty where screens show the default
};

// A hidden level can be reached once a normal level has been passed.
struct HideLevel {
    int levelId = 0;
    int limitLevelId = 0;
};

struct CityLevels {
    int head = 0; // its first and last normal level
    int tail = 0;
    std::vector<HideLevel> hideLevels;
};

struct LevelTable {
    std::map<int, LevelRow> levels; // by level id
    std::vector<CityLevels> cities; // in the order of the journey
    std::vector<std::string> faults;
};

// What is sound in faulty tables is there all the same.
LevelTable readLevelTable(std::string_view levels, std::string_view cities);
