// Records what players do with the game, in the account's folder, until the server has it. `log` never waits
// for the disk or the network.
//
//     statService().log(LogExitLevel{.levelId = 12, .gameResult = GameResult::WIN, …});
#pragma once

#include "app/game/define/goalType.h"
#include "app/messages/rpcEnum.h"
#include "app/stat/statLogger.h"
#include "base/current.h"

#include <string>
#include <vector>

// `log` adds the time to each of these.
struct LogGamePause {};
struct LogGameResume {
    std::string runtimeVersion;
    int androidSdk = 0;
    std::string deviceModel;
    std::string networkType;
};
struct LogEnterLevel {
    int levelId = 0;
};
struct LogExitLevel {
    struct RemainGoal {
        GoalType goalType = GoalType::SCORE;
        int goalNum = 0;
    };
    int levelId = 0;
    int failNumBefore = 0;
    GameResult gameResult = GameResult::WIN;
    int score = 0;
    int star = 0;
    int remainStep = 0;
    std::vector<RemainGoal> remainGoal;
    double skillValue = 1;
};
struct LogItem {
    int itemId = 0;
    std::string itemObjectId;
    ItemLife life = ItemLife::USE;
    ItemEvent reason = ItemEvent::USE_ITEM_IN_GAME;
    int useLevelId = 0; // this and the next one are 0 outside of levels
    int useMapId = 0;
};

class StatService final : public Current<StatService> {
public:
    explicit StatService(const Files::Path& accountFolder);

    void log(const LogGamePause& event);
    void log(const LogGameResume& event);
    void log(const LogEnterLevel& event);
    void log(const LogExitLevel& event);
    void log(const LogItem& event);

    // Only for the upload. The records are messages of logMessage.proto.
    StatLogger enterLevel, exitLevel, appPause, appResume, item;
};

inline StatService& statService() {
    return StatService::alive();
}
