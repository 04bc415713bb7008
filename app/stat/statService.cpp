/*
 * Turns each event into its protobuf message, stamps it with the time and hands the bytes to the
 * logger of its kind. Each kind has its own folder, so that the upload can follow its progress
 * separately.
 */
#include "app/stat/statService.h"

#include "engine/engine.h"
#include "messages/logMessage.pb.h"

namespace {

// Takes the message by value so that it can add the time, which is the moment of logging and not
// of the upload.
void write(StatLogger& logger, auto message) {
    message.set_logtime(engine().clock->seconds());
    logger.log(message.SerializeAsString());
}

} // namespace

// Records wait in these folders across restarts, so renaming one would leave behind what hasn't
// been uploaded.
StatService::StatService(const Files::Path& accountFolder)
    : enterLevel(accountFolder / "stat/enterLevel"),
      exitLevel(accountFolder / "stat/exitLevel"),
      appPause(accountFolder / "stat/appPause"),
      appResume(accountFolder / "stat/appResume"),
      item(accountFolder / "stat/item") {}

void StatService::log(const LogGamePause&) {
    write(appPause, clientToServerMsg::LogGamePause());
}

void StatService::log(const LogGameResume& event) {
    clientToServerMsg::LogGameResume message;
    message.set_runtimeversion(event.runtimeVersion);
    message.set_androidsdk(event.androidSdk);
    message.set_devicemodel(event.deviceModel);
    message.set_networktype(event.networkType);
    write(appResume, std::move(message));
}

void StatService::log(const LogEnterLevel& event) {
    clientToServerMsg::LogEnterLevel message;
    message.set_levelid(event.levelId);
    message.set_count(1);
    write(enterLevel, std::move(message));
}

void StatService::log(const LogExitLevel& event) {
    clientToServerMsg::LogExitLevel message;
    message.set_levelid(event.levelId);
    message.set_failnumbefore(event.failNumBefore);
    // Enums are stored as plain numbers. Renumbering one would change the meaning of records that
    // still wait on the disk.
    message.set_gameresult(static_cast<int>(event.gameResult));
    message.set_score(event.score);
    message.set_star(event.star);
    message.set_remainstep(event.remainStep);
    // The names bind by position to `goalType` and `goalNum`, so swapping these fields in
    // `RemainGoal` would swap the values here. An empty list adds no goals.
    for (const auto& [type, count] : event.remainGoal) {
        auto& goal = *message.add_remaingoal();
        goal.set_goaltype(static_cast<int>(type));
        goal.set_goalnum(count);
    }
    message.set_skillvalue(event.skillValue);
    write(exitLevel, std::move(message));
}

void StatService::log(const LogItem& event) {
    clientToServerMsg::logItem message;
    message.set_itemid(event.itemId);
    message.set_itemobjectid(event.itemObjectId);
    message.set_life(static_cast<int>(event.life));
    message.set_reason(static_cast<int>(event.reason));
    message.set_uselevelid(event.useLevelId);
    message.set_usemapid(event.useMapId);
    write(item, std::move(message));
}
