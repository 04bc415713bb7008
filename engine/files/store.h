// Small settings and counters by key, one file a store. A change is on the disk a moment later, without a
// wait; `flush` waits for it.
//
//     store["defaultFacebookId"].text()    // "" when it was never set
//     store.set("defaultFacebookId", id);
//
// The file is kept as KeptFile tells.
#pragma once

#include "engine/files/json.h"
#include "engine/files/keptFile.h"

class Store {
public:
    Store(Files& files, const Files::Path& path);

    const Json& operator[](std::string_view key) const { return values[key]; }
    bool has(std::string_view key) const { return values.has(key); }

    void set(std::string_view key, Json value);
    void erase(std::string_view key);

    // Answers whether the disk holds all changes.
    bool flush() { return file.flush(); }

private:
    bool read(std::string_view text);
    void save();

    Json values = Json::Members();
    KeptFile file;
};
