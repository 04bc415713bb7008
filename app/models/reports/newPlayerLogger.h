// Tells how far new players come: each of a list of first times is reported once from each phone.
//
// What the server hasn't confirmed is sent again, three times in this run of the game, and again after the
// next start. Two files that only grow remember it: "sending" what was begun, "history" what is confirmed.
#pragma once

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

    // A name of res/config/newPlayerEvent.json; any other does nothing.
    void logByName(std::string_view name);

private:
    void send(int eventId);
    void sendAgain();

    std::vector<std::string> names; // an event's id is its place, from 1 on
    const Files::Path folder;
    std::set<int> started;
    std::set<int> confirmed;
    std::vector<int> resendList;
    std::map<int, int> resendCounts;
    Timer resending;
    std::shared_ptr<void> life = std::make_shared<char>(); // for answers that come too late
};
inline NewPlayerLogger& newPlayerLogger() {
    return NewPlayerLogger::alive();
}
