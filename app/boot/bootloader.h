// Decides which assets the game runs from: those that came with the program, or a newer update installed
// later. Files are then looked up in the update first, and in the program's own assets after that.
#pragma once

#include "app/boot/readAssets.h"
#include "app/boot/releaseVersion.h"
#include "base/current.h"
#include "engine/files/files.h"

#include <string>

class Bootloader final : public Current<Bootloader> {
public:
    Bootloader();

    // The folder of the installed update, which holds `res`, `pb`, `version` and so on.
    const Files::Path externalAssetsPath;

    // The version of the assets that the game runs from.
    const ReleaseVersion& getVersion() const { return current; }
    // The key that updates must be signed with, in hexadecimal digits. An update can't change it.
    const std::string& updateKey() const { return packagedUpdateKey; }
    // The certificate (PEM) of the authority that vouches for the game's servers. When it is empty, the game
    // trusts any server. Neither an update nor the environment can change it.
    const std::string& serverAuthority() const { return packagedServerAuthority; }

    // Puts a complete, checked folder in the place of the installed update, and then chooses again between it
    // and the program's own assets. Returns false when that fails; the old update then stays.
    bool install(const Files::Path& folder);
    // Lets everybody read again who has called `readAssets`.
    void rereadAssets() { assetsReplaced(); }

    // Chooses between the program's own assets and the update. An update that isn't newer is deleted.
    void reloadVersion();

private:
    friend Connection readAssets(std::function<void()> read);

    const Files::Path replacedPath; // keeps the old update while a new one takes its place

    ReleaseVersion packaged;
    ReleaseVersion installed; // "0.0.0" when no update is installed
    ReleaseVersion current;
    std::string packagedUpdateKey;
    Signal<> assetsReplaced;
    std::string packagedServerAuthority;
};
inline Bootloader& bootloader() {
    return Bootloader::alive();
}

// The version of the assets in a folder. When it can't be read it counts as "0.0.0", which is logged.
ReleaseVersion readReleaseVersion(const Files::Path& folder);
