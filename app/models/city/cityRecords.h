// What a player has built. Plain data: the rules stand in cityBuildInfoHelper. Times are seconds since the
// epoch, with fractions, by the clock of the phone.
#pragma once

#include "app/config/bubbleConfig.h"
#include "engine/files/json.h"

#include <map>
#include <optional>
#include <set>
#include <vector>

// A building, where events name one.
struct BuildingPlace {
    int mapId = 0; // its city
    int buildingId = 0;
};

struct BubbleRecord {
    double startTime = 0;
    BubbleRow config;
    bool isAuto = false; // the gift for a stage; it doesn't grow
};

struct BuildingRecord {
    int process = 0;                       // stages that stand
    bool buildStatus = false;              // the next one is paid for, and under construction
    double startTime = 0;                  // of the latest stage that was paid
    std::optional<double> endTime;         // of the latest stage, once it stands
    bool speedUp = false;                  // the one under construction was ended with gold
    std::map<int, double> buildStartTimes; // by stage, which the server doesn't know yet
    bool isActiveBubble = false;           // grows bubbles by itself
    std::optional<BubbleRecord> bubble;
    std::optional<double> lastDestroyBubbleTime;
};

struct CityRecord {
    int mapId = 0;        // the city, from 1 on
    int cityStars = 0;    // won in its levels, and not paid yet
    int cityProgress = 0; // paid
    bool isAward = false; // these two: rewards that were received
    bool isLevelOneAward = false;
    std::set<int> storyMap;                // the stories that were collected, by their ids
    std::vector<int> activeStories;        // those that the server doesn't know yet
    std::set<int> gotStoryAwards;          // groups whose reward was received
    std::set<int> newCompletedBuildings;   // which the diary hasn't shown yet
    std::vector<BuildingRecord> buildings; // in the order of the table
    Json unknown;                          // buildings of a newer game, as its file has them
};

struct CityState {
    std::vector<CityRecord> cities; // in the order of the table
    bool hasServerCities = false;   // the server has told this account's cities
    Json unknown;                   // cities of a newer game
};
