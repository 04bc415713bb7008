#include "app/models/account/accountInfo.h"

#include "app/boot/environment.h"
#include "app/models/account/storedMessages.h"
#include "app/sdk/bridge.h"
#include "engine/engine.h"
#include "engine/files/store.h"

#include <cstdio>

namespace {

// Different ids always give different names.
std::string folderName(std::string_view id) {
    std::string name;
    for (const char letter : id)
        if (std::isalnum(static_cast<unsigned char>(letter)) || letter == '-' || letter == '_')
            name += letter;
        else {
            char code[4];
            std::snprintf(code, sizeof code, "%%%02X", static_cast<unsigned char>(letter));
            name += code;
        }
    return name;
}

Files::Path userFolder(std::string_view name) {
    return engine().files.writable / "usr" / name;
}

// The phone may not tell its code at every start. The player must not seem to be somebody else then.
std::string deviceCode() {
    if (!bridge().isAndroid())
        return environment().fakeMobileCode;
    constexpr auto LAST_CODE = "deviceCode";
    Store& store = engine().deviceStore;
    const std::string told = bridge().ask("getDevicesID");
    if (!told.empty() && told != store[LAST_CODE].text())
        store.set(LAST_CODE, told);
    return store[LAST_CODE].text();
}

} // namespace

// ---- The folders ----

Identity identityOf(std::string socialId) {
    return {std::move(socialId), deviceCode()};
}

void nameGuest(const Identity& player) {
    Files& files = engine().files;
    const Files::Path nameless = Identity().guestFolder();
    if (!player.mobileCode.empty() && files.exists(nameless) && !files.exists(player.guestFolder()))
        files.move(nameless, player.guestFolder());
}

Files::Path Identity::guestFolder() const {
    return userFolder(mobileCode.empty() ? "guest" : folderName(mobileCode));
}

Files::Path Identity::folder() const {
    if (socialId.empty())
        return guestFolder();
    // On a desktop the device code may be the same text as the social id, so the prefix keeps the two folders
    // apart.
    return userFolder((bridge().isAndroid() ? "" : "social-") + folderName(socialId));
}

// The dot keeps this folder apart from those of all players.
Files::Path Identity::formerFolder() const {
    return folder().string() + ".old";
}

void bindGuest(const Identity& player) {
    Files& files = engine().files;
    if (player.socialId.empty() || !files.exists(player.guestFolder()))
        return;
    const Files::Path former = player.formerFolder();
    files.remove(former);
    if (files.exists(player.folder()) ? files.move(player.folder(), former) : files.makeFolder(former))
        finishBinding(player);
}

void finishBinding(const Identity& player) {
    Files& files = engine().files;
    if (player.socialId.empty() || !files.exists(player.formerFolder()) || files.exists(player.folder()))
        return;
    if (!files.exists(player.guestFolder()) || !files.move(player.guestFolder(), player.folder()))
        files.move(player.formerFolder(), player.folder());
}

// ---- The account ----

AccountInfo::AccountInfo(Identity player)
    : identity(std::move(player)),
      file(engine().files, getAccountPath() / "account", isWhole(StoredKind::ACCOUNT)) {
    if (file.content())
        record = decodeAccount(*file.content());
    record.lastLoginTimeStamp = engine().clock->seconds();
}

void AccountInfo::setAccountId(int64_t id) {
    record.accountId = id;
    save();
}

void AccountInfo::setSynced() {
    record.isSynced = true;
    save();
}

void AccountInfo::save() {
    file.save(encode(record));
}
