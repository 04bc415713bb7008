// Reports how far new players come. Each event of a list is reported only the first time it happens on a
// phone.
//
// Events that the server hasn't confirmed are sent again: up to three times now, and again after the next
// start. Two files keep track: "sending" lists the events that were sent, and "history" those that were
// confirmed.
#pragma once

#include "app/boot/readAssets.h"
#include "base/current.h"
#include "engine/core/timers.h"
#include "engine/files/files.h"

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

class NewPlayerLogger final : public Current<NewPlayerLogger> {
public:
    NewPlayerLogger();

    // The name must be listed in res/config/newPlayerEvent.json; any other is ignored.
    void logByName(std::string_view name);

private:
    void readNames();
    void send(int eventId);
    void sendAgain();

    std::vector<std::string> names; // an event's id is its place in this list, from 1 on
    Connection reading = readAssets([this] { readNames(); });
    const Files::Path folder;
    std::set<int> started;
    std::set<int> confirmed;
    std::vector<int> resendList;
    std::map<int, int> resendCounts;
    Timer resending;
    std::shared_ptr<void> life = std::make_shared<char>(); // answers that come after the end are ignored
};
inline NewPlayerLogger& newPlayerLogger() {
    return NewPlayerLogger::alive();
}
