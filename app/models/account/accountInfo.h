// Who plays on this phone, and where the player's files are.
//
// Each player has a folder below "usr" in the writable folder. A guest's folder is named after the phone's
// device code, any other after the social id. Both texts come from outside, so the names are encoded in
// letters that can't lead to another folder.
#pragma once

#include "base/current.h"
#include "engine/files/keptFile.h"

#include <string>

struct AccountRecord {
    int64_t accountId = 0; // the server's number for the account; 0 before the first login
    bool isSynced = false; // whether a synchronisation with the server has ever succeeded
    int64_t lastLoginTimeStamp = 0;
};

// Who is about to play. Without a social id it is the phone's guest.
struct Identity {
    std::string socialId;
    std::string mobileCode; // the phone's device code; elsewhere than on Android a setting of the environment

    Files::Path guestFolder() const;
    Files::Path folder() const; // the guest's folder when there is no social id
    // The social player's own folder, after the guest's has taken its place. Models merges what is in it.
    Files::Path formerFolder() const;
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

// A guest who has played before the phone first told its device code goes on under that code.
void nameGuest(const Identity& player);
// Called when the server sees a social account for the first time: it takes over what the phone's guest has
// won. The guest's folder, if there is one, takes the place of the social one. Nobody may use files in either
// of them meanwhile.
void bindGuest(const Identity& player);
// Finishes a `bindGuest` that a crash has interrupted.
void finishBinding(const Identity& player);
