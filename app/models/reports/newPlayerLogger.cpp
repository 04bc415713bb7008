/*
 * Sends numbered events about new players and repeats them until the server confirms them.
 * logByName() turns a name into an id, notes it as started in memory and on disk, and sends it; a
 * good answer moves it into the confirmed set. A timer repeats what is still open. At construction
 * the two files restore both sets, and their difference is what remains to be sent.
 */
#include "app/models/reports/newPlayerLogger.h"

#include "app/boot/bootloader.h"
#include "app/config/dataTable.h"
#include "app/models/account/accountInfo.h"
#include "app/models/levels/levelInfo.h"
#include "app/network/httpService.h"
#include "app/network/platformConfig.h"
#include "engine/engine.h"

#include <algorithm>
#include <sstream>

namespace {

constexpr double RESEND_INTERVAL = 16; // seconds
constexpr int MOST_RESENDS = 3;
// The events from the login to the home screen. Whoever has passed a level has seen these long ago.
constexpr int FIRST_OF_BEGINNERS = 2;
constexpr int LAST_OF_BEGINNERS = 6;

std::set<int> readIds(const Files::Path& file) {
    // A file that can't be read counts as empty, so the first start begins with no ids.
    std::istringstream lines(engine().files.read(file).value_or(""));
    std::set<int> ids;
    for (int id; lines >> id;)
        ids.insert(id);
    return ids;
}

} // namespace

NewPlayerLogger::NewPlayerLogger()
    : folder(engine().files.writable / "stat/newPlayer"),
      started(readIds(folder / "sending")),
      confirmed(readIds(folder / "history")) {
    // set_difference needs sorted input, which std::set gives.
    std::ranges::set_difference(started, confirmed, std::back_inserter(resendList));
    resending = engine().timers.every(RESEND_INTERVAL, [this](double) { sendAgain(); });
}

void NewPlayerLogger::readNames() {
    names.clear();
    readTable("config/newPlayerEvent.json", [this](const SourceValue& table, Faults&) {
        for (const SourceValue& name : table.items)
            names.push_back(name.text);
    });
}

void NewPlayerLogger::logByName(std::string_view name) {
    // A name that isn't found gets the id one past the end, which the next test turns away: with 6
    // names it would be 7.
    const int id = static_cast<int>(std::ranges::find(names, name) - names.begin()) + 1;
    // Without servers the event isn't marked as started, so a later call can still report it.
    if (id > static_cast<int>(names.size()) || started.contains(id) || confirmed.contains(id) ||
        !httpService::hasServers())
        return;
    if (id >= FIRST_OF_BEGINNERS && id <= LAST_OF_BEGINNERS && levelInfo().getMaxPassedLevelId() > 0)
        return;
    started.insert(id);
    // Written before sending, so that an event whose answer never comes is found again at the next
    // start.
    engine().files.append(folder / "sending", std::to_string(id) + "\n");
    send(id);
    resendList.push_back(id);
}

void NewPlayerLogger::send(int eventId) {
    const auto onEnd = [this, eventId, alive = std::weak_ptr(life)](const HttpResponse& response) {
        // The weak pointer is tested before any member is touched, because the answer may come
        // after this object is gone.
        if (alive.expired() || !response.isOk())
            return;
        confirmed.insert(eventId);
        engine().files.append(folder / "history", std::to_string(eventId) + "\n");
    };
    httpService::report("/new_player_event",
                        {{"accountId", std::to_string(accountInfo().getAccountId())},
                         {"pfId", std::to_string(platformConfig().pfID)},
                         {"version", bootloader().getVersion().text()},
                         {"eventId", std::to_string(eventId)}},
                        onEnd);
}

void NewPlayerLogger::sendAgain() {
    if (!AccountInfo::current() || !httpService::hasServers())
        return; // nobody is logged in yet
    // The count goes up as each id is tested: the rounds with 1, 2 and 3 send it again, and at 4
    // it is dropped. The counts aren't stored, so the next start allows three more.
    std::erase_if(resendList,
                  [this](int id) { return confirmed.contains(id) || ++resendCounts[id] > MOST_RESENDS; });
    for (const int id : resendList)
        send(id);
}
