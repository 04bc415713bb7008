// The players whom the test servers know. They are kept in a file.
#pragma once

#include "servers/serverData.pb.h"

#include <filesystem>
#include <string>

class Accounts {
public:
    // Without a file, the accounts are lost when the servers end. A damaged file is set aside.
    explicit Accounts(std::filesystem::path usedFile);

    // Finds the account for a device code and a social id, or creates one. A social id that is new takes over
    // the account of the phone's guest. It doesn't when the player has synchronised before: then these
    // servers have lost his own account.
    struct Login {
        serverData::Account& account;
        bool isNewSocialId; // it has taken over the phone's guest, and the phone may not know that yet
    };
    Login logIn(const std::string& deviceCode, const std::string& socialId, bool isSynced = false);

    serverData::Account* find(int64_t accountId); // null when there is none
    // Waits for the disk. When it is full, this returns false. The file stays as it was, and the next call
    // tries again.
    bool save();

    serverData::Accounts all;

private:
    int64_t nextNumber() const; // for an account
    serverData::Account& add();

    const std::filesystem::path file;
    std::string latest;  // what was to be saved last
    bool isSaved = true; // whether the disk holds it
};
