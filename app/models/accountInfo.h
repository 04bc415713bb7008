// Who plays on this phone, and where the player's files lie.
#pragma once

#include "engine/files/files.h"

#include <string>

class AccountInfo {
public:
    // An empty id is a guest.
    void init(std::string socialId) { facebookId = std::move(socialId); }

    // The account's number on the server; 0 before the first login there.
    int getAccountId() const { return 0; }
    const std::string& getFacebookId() const { return facebookId; }
    // Each account has its own, below the writable folder.
    Files::Path getAccountPath() const;

private:
    std::string facebookId;
};
