/*
 * Uploads the logged records kind by kind, with one request under way at a time. `upload` reads a
 * file from the saved position, sends what it finds and, after a success, moves the position,
 * saves it and calls itself for the same kind; when nothing is left it goes on to the next kind.
 * `entries` and `KINDS` are linked by their index alone, so both must keep the same order.
 */
#include "app/stat/statUpload.h"

#include "app/boot/bootloader.h"
#include "app/network/platformConfig.h"
#include "app/network/rpcService.h"
#include "app/stat/statService.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <fmt/format.h>

#include <sstream>

using namespace clientToServerMsg;

namespace {

struct Kind {
    std::string_view name;
    StatLogger StatService::*logger;
    // Adds a record to the request's list for this kind.
    void (*add)(LogSynchronizeRequest& request, const std::string& record);
};
// `read` expects the saved lines in this order and refuses a file whose names differ.
constexpr Kind KINDS[] = {
    {"enterLevel", &StatService::enterLevel,
     [](auto& request, const auto& record) { request.add_logenterlevel()->ParseFromString(record); }},
    {"exitLevel", &StatService::exitLevel,
     [](auto& request, const auto& record) { request.add_logexitlevel()->ParseFromString(record); }},
    {"appPause", &StatService::appPause,
     [](auto& request, const auto& record) { request.add_loggamepauses()->ParseFromString(record); }},
    {"appResume", &StatService::appResume,
     [](auto& request, const auto& record) { request.add_loggameresumes()->ParseFromString(record); }},
    {"item", &StatService::item,
     [](auto& request, const auto& record) { request.add_logitems()->ParseFromString(record); }},
};

} // namespace

// The check given to `file` also fills `entries`, so `entries` must be declared before `file` in
// the class.
StatUpload::StatUpload(const Files::Path& accountFolder)
    : file(engine().files, accountFolder / "stat/info",
           [this](std::string_view text) { return read(text); }) {
    // A refused text can leave `entries` partly filled; this replaces it, so that each kind starts
    // at file 1, record 0.
    if (!file.content())
        entries.assign(std::size(KINDS), {});
}

// There is one line for each kind, such as "enterLevel,3,17": its name, `logIndex` and `msgIndex`.
bool StatUpload::read(std::string_view text) {
    entries.clear();
    std::istringstream lines{std::string(text)};
    for (const Kind& kind : KINDS) {
        Entry entry;
        std::string name;
        char comma = 0;
        // For "enterLevel,3,17" this takes the name up to the first comma, then 3, the comma and
        // 17. The line end must follow directly, even on the last line.
        if (!std::getline(lines, name, ',') || name != kind.name ||
            !(lines >> entry.logIndex >> comma >> entry.msgIndex) || comma != ',' || entry.logIndex < 1 ||
            entry.msgIndex < 0 || lines.get() != '\n')
            return false;
        entries.push_back(entry);
    }
    return true;
}

void StatUpload::save() {
    std::string text;
    for (size_t i = 0; i < entries.size(); ++i)
        text += fmt::format("{},{},{}\n", KINDS[i].name, entries[i].logIndex, entries[i].msgIndex);
    file.save(text);
}

void StatUpload::sync() {
    if (!std::exchange(isRunning, true))
        upload(0);
}

void StatUpload::upload(size_t place) {
    if (place == entries.size()) {
        isRunning = false;
        return;
    }
    Entry& entry = entries[place];
    const Kind& kind = KINDS[place];
    StatLogger& logger = statService().*kind.logger;
    std::vector<std::string> records = logger.readAllMsg(entry.logIndex, entry.msgIndex);
    // This file has nothing more to send and a newer one exists, so the position moves on. The
    // latest file is never left this way, since records may still be added to it.
    while (records.empty() && entry.logIndex < logger.getLatestIndex()) {
        entry = {entry.logIndex + 1, 0};
        save();
        records = logger.readAllMsg(entry.logIndex, 0);
    }
    if (records.empty())
        return upload(place + 1);

    LogSynchronizeRequest request;
    request.set_version(bootloader().getVersion().text());
    request.set_pftype(platformConfig().pfID);
    for (const std::string& record : records)
        kind.add(request, record);
    rpcService().act(
        rpc::logSynchronize, request,
        [this, place, count = records.size(), alive = std::weak_ptr(life)](const PlainResponse& reply) {
            if (alive.expired())
                return;
            if (errorCodeOf(reply) != ErrorCode::SUCCESS) {
                isRunning = false; // the same records are sent next time
                return;
            }
            // Counts just the records that were sent; those logged in the meantime are found by
            // the next read. If the game ends before this is saved, the same records are sent
            // again.
            entries[place].msgIndex += static_cast<int>(count);
            save();
            upload(place); // there may be more records by now
        });
}
