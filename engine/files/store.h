// Small settings and counters by key, in one file. Changes are written shortly afterwards without waiting for
// the disk; `flush` waits for it.
//
//     store["defaultFacebookId"].text()    // "" when it was never set
//     store.set("defaultFacebookId", id);
//
// The file is protected as described in keptFile.h.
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

    // Waits for the disk. Returns whether all changes were written.
    bool flush() { return file.flush(); }

private:
    bool read(std::string_view text);
    void save();

    Json values = Json::Members();
    KeptFile file;
};
