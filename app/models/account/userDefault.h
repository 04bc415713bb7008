// Small settings and counters of the player, by key:
//
//     userDefault()["isFirstPlay_0"].boolean(true)    // true when it was never set
//     userDefault().set("isFirstPlay_0", false);
//
// Settings of the phone, which are the same for all players, are in `engine().deviceStore`.
#pragma once

#include "app/models/account/tableText.h"
#include "base/current.h"
#include "engine/core/timers.h"
#include "engine/files/keptFile.h"

#include <map>

class UserDefault final : public Current<UserDefault> {
public:
    explicit UserDefault(const Files::Path& accountFolder);
    ~UserDefault(); // saves

    const Json& operator[](std::string_view key) const;
    bool has(std::string_view key) const { return values.contains(key); }

    // Takes truth values, numbers and texts. The file is written within a second, so that a move that counts
    // many things writes it only once. `save` writes it at once.
    void set(std::string_view key, Json value);
    void erase(std::string_view key);
    void save();

private:
    bool read(std::string_view text);
    void saveSoon();

    std::map<std::string, Json, std::less<>> values;
    KeptFile file;
    Timer saving;
};

inline UserDefault& userDefault() {
    return UserDefault::alive();
}
