// Sends the log of what players do to the game server, one file at a time. It saves how far each kind has
// come, so that no record is lost when the game restarts.
#pragma once

#include "app/stat/statLogger.h"
#include "base/current.h"

#include <string>
#include <vector>

class StatUpload final : public Current<StatUpload> {
public:
    explicit StatUpload(const Files::Path& accountFolder);

    // Starts an upload, unless one is already running.
    void sync();
    bool isUnderWay() const { return isRunning; }

private:
    struct Entry {
        int logIndex = 1; // number of the file
        int msgIndex = 0; // how many of the file's records have arrived
    };

    bool read(std::string_view text);
    void save();
    void upload(size_t place);

    std::vector<Entry> entries; // one for each kind of event
    KeptFile file;
    bool isRunning = false;
    std::shared_ptr<void> life = std::make_shared<char>(); // answers that come after the end are ignored
};
inline StatUpload& statUpload() {
    return StatUpload::alive();
}
