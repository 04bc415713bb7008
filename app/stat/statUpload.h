// Brings the log of what players do to the game server, one file at a time. Remembers for each kind how far
// it got, also across restarts, so that each record arrives.
#pragma once

#include "app/stat/statLogger.h"
#include "base/current.h"

#include <string>
#include <vector>

class StatUpload final : public Current<StatUpload> {
public:
    explicit StatUpload(const Files::Path& accountFolder);

    // Begins, unless it is under way.
    void sync();
    bool isUnderWay() const { return isRunning; }

private:
    struct Entry {
        int logIndex = 1; // the file
        int msgIndex = 0; // how many of its records have arrived
    };

    bool read(std::string_view text);
    void save();
    void upload(size_t place);

    std::vector<Entry> entries; // one a kind
    KeptFile file;
    bool isRunning = false;
    std::shared_ptr<void> life = std::make_shared<char>(); // for answers that come too late
};
inline StatUpload& statUpload() {
    return StatUpload::alive();
}
