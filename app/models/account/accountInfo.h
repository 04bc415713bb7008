// Who plays on this phone, and where the player's files lie.
//
// Each player has a folder below "usr" of the writable folder: a guest's is named by the phone's device code,
// any other by the social id. Both come from outside, so the names are written in letters that can't lead
// elsewhere.
#pragma once

#include "base/current.h"
#include "engine/files/keptFile.h"

#include <string>

struct AccountRecord {
    int64_t accountId = 0; // on the server; 0 before the first login there
    bool isSynced = false; // a synchronisation with the server has succeeded
    int64_t lastLoginTimeStamp = 0;
};

// Who is about to play: an empty social id is a guest.
struct Identity {
    std::string socialId;
    std::string mobileCode; // the phone's device code; off Android a setting of the environment

    Files::Path guestFolder() const;
    Files::Path folder() const; // the guest's, unless there is a social id
};
// Asks the phone for the device code.
Identity identityOf(std::string socialId);

class AccountInfo final : public Current<AccountInfo> {
public:
    explicit AccountInfo(Identity player);

    int64_t getAccountId() const { return record.accountId; }
    void setAccountId(int64_t id);
    bool isSynced() const { return record.isSynced; }
    void setSynced();

    const std::string& getFacebookId() const { return identity.socialId; } // empty for a guest
    const std::string& getMobileCode() const { return identity.mobileCode; }
    const Identity& getIdentity() const { return identity; }
    Files::Path getAccountPath() const { return identity.folder(); }

    void save();

private:
    const Identity identity;
    KeptFile file;
    AccountRecord record;
};

inline AccountInfo& accountInfo() {
    return AccountInfo::alive();
}

// A social account that the server sees for the first time takes over what the phone's guest has won: the
// guest's folder takes the place of the social one, if there is a guest. Nobody may use files in either of
// them meanwhile.
void bindGuest(const Identity& player);
// Ends what a crash has interrupted there.
void finishBinding(const Identity& player);
