// What a player has built. Plain data: the rules are in cityBuildInfoHelper. Times are seconds since the
// epoch by the phone's clock, with fractions.
#pragma once

#include "app/config/bubbleConfig.h"
#include "engine/files/json.h"

#include <map>
#include <optional>
#include <set>
#include <vector>

// Names a building in events.
struct BuildingPlace {
    int mapId = 0; // number of the city
    int buildingId = 0;
};

struct BubbleRecord {
    double startTime = 0;
    BubbleRow config;
    bool isAuto = false; // the gift for a finished stage, which doesn't grow while it waits
};

struct BuildingRecord {
    int process = 0;               // number of finished stages
    bool buildStatus = false;      // the next stage is paid for and under construction
    double startTime = 0;          // when the latest stage was paid
    std::optional<double> endTime; // when the latest stage was finished
    bool speedUp = false;          // the stage under construction was finished early for gold
    // By stage, when it was paid; only stages that the server doesn't know yet.
    std::map<int, double> buildStartTimes;
    bool isActiveBubble = false; // the house grows bubbles by itself
    std::optional<BubbleRecord> bubble;
    std::optional<double> lastDestroyBubbleTime;
};

struct CityRecord {
    int mapId = 0;        // number of the city, from 1 on
    int cityStars = 0;    // stars won in its levels and not spent yet
    int cityProgress = 0; // stars spent
    bool isAward = false; // whether the reward for the finished city was received
    bool isLevelOneAward = false;
    std::set<int> storyMap;                // ids of the collected stories
    std::vector<int> activeStories;        // ids of those that the server doesn't know yet
    std::set<int> gotStoryAwards;          // groups of stories whose reward was received
    std::set<int> newCompletedBuildings;   // finished buildings that the diary hasn't shown yet
    std::vector<BuildingRecord> buildings; // in the order of cityConfig.json
    Json unknown; // buildings that only a newer version of the game knows, as they stand in the file
};

struct CityState {
    std::vector<CityRecord> cities; // in the order of cityConfig.json
    bool hasServerCities = false;   // the server has already sent this account's cities
    Json unknown;                   // cities that only a newer version of the game knows
};
