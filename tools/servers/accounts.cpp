#include "tools/servers/accounts.h"

#include <openssl/sha.h>

#include <ctime>
#include <fstream>
#include <iostream>
#include <stdexcept>

namespace {

std::string digest(const std::string& proof) {
    unsigned char bytes[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(proof.data()), proof.size(), bytes);
    std::string text;
    for (const unsigned char byte : bytes)
        for (const int digit : {byte >> 4, byte & 15})
            text += "0123456789abcdef"[digit];
    return text;
}

} // namespace

Accounts::Accounts(std::filesystem::path usedFile) : file(std::move(usedFile)) {
    std::ifstream input(file, std::ios::binary);
    if (!file.empty() && input && !all.ParseFromIstream(&input))
        throw std::runtime_error(file.string() + " is damaged; remove it to begin anew");
}

Accounts::Login Accounts::logIn(const std::string& deviceCode, const std::string& socialId, bool isSynced) {
    const std::string device = digest(deviceCode);
    const std::string social = socialId.empty() ? "" : digest(socialId);
    serverData::Account* guest = nullptr;
    for (serverData::Account& account : *all.mutable_accounts()) {
        if (!social.empty() && account.social() == social) {
            account.set_lastlogintime(std::time(nullptr));
            return {account, account.bounddevice() == device};
        }
        if (account.device() == device)
            guest = &account;
    }
    const bool isBinding = !social.empty() && !isSynced;
    serverData::Account& account = guest && (social.empty() || isBinding) ? *guest : add();
    account.set_device(social.empty() ? device : "");
    account.set_social(social);
    account.set_bounddevice(isBinding ? device : "");
    account.set_lastlogintime(std::time(nullptr));
    save();
    return {account, isBinding};
}

serverData::Account& Accounts::add() {
    int64_t highest = 1000;
    for (const serverData::Account& account : all.accounts())
        highest = std::max(highest, account.accountid());
    serverData::Account& account = *all.add_accounts();
    account.set_accountid(highest + 1);
    account.set_maxstrength(25);
    return account;
}

serverData::Account* Accounts::find(int64_t accountId) {
    for (serverData::Account& account : *all.mutable_accounts())
        if (account.accountid() == accountId)
            return &account;
    return nullptr;
}

bool Accounts::save() {
    if (file.empty())
        return true;
    std::error_code error; // without the folder, the file can't be written either
    std::filesystem::create_directories(file.parent_path(), error);
    const std::filesystem::path fresh = file.string() + ".new";
    std::ofstream output(fresh, std::ios::binary);
    bool isWritten = all.SerializeToOstream(&output) && output.flush();
    output.close();
    if (isWritten) {
        std::filesystem::rename(fresh, file, error);
        isWritten = !error;
    }
    if (!isWritten && isSaved)
        std::cerr << "The servers can't write " << file.string() << ". They go on, and keep trying.\n";
    return isSaved = isWritten;
}
