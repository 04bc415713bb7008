// Small settings and counters by key, one file a store. Each change is on the disk before the call returns,
// and a crash at any moment leaves the old file or the new one.
//
//     store["defaultFacebookId"].text()    // "" when it was never set
//     store.set("defaultFacebookId", id);
//
// A damaged file is set aside, told in one line of the log, and the store begins empty.
#pragma once

#include "engine/files/json.h"

class Store {
public:
    Store(Files& usedFiles, Files::Path file);

    const Json& operator[](std::string_view key) const { return values[key]; }
    bool has(std::string_view key) const { return values.has(key); }

    void set(std::string_view key, Json value);
    void erase(std::string_view key);

private:
    void save() const;

    Files& files;
    const Files::Path path;
    Json values;
};
