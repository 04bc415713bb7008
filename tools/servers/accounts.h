// The players that the test servers know, in one file that outlives them.
#pragma once

#include "servers/serverData.pb.h"

#include <filesystem>
#include <string>

class Accounts {
public:
    // Without a file they last as long as the servers.
    explicit Accounts(std::filesystem::path usedFile);

    // The account of whoever comes with these proofs; a new one when nobody has. A social id that comes for
    // the first time takes over the account of the phone's guest.
    struct Login {
        serverData::Account& account;
        bool isNewSocialId;
    };
    Login logIn(const std::string& deviceCode, const std::string& socialId);

    serverData::Account* find(int64_t accountId); // or null
    void save() const;

    serverData::Accounts all;

private:
    serverData::Account& add();

    const std::filesystem::path file;
};
