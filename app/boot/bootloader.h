// Decides what the game runs from: the assets that came with the program, or a newer update that was
// installed over them. It makes both findable, the update first, so that a name is looked up in the right one
// ever after.
#pragma once

#include "app/boot/releaseVersion.h"
#include "base/current.h"
#include "engine/core/signal.h"
#include "engine/files/files.h"

#include <functional>
#include <string>

class Bootloader final : public Current<Bootloader> {
public:
    Bootloader();

    // Where an update is installed, whole: its folders `res`, `pb`, `version` and so on.
    const Files::Path externalAssetsPath;

    // What the game runs now.
    const ReleaseVersion& getVersion() const { return current; }
    // The key that updates must be signed with, in hexadecimal digits. An update can't change it.
    const std::string& updateKey() const { return packagedUpdateKey; }
    // The certificate (PEM) of whoever vouches for the game's servers; empty: the game trusts any. Neither an
    // update nor the environment can change it.
    const std::string& serverAuthority() const { return packagedServerAuthority; }

    // Puts a whole, checked folder in the place of the installed update, and chooses again. When it can't,
    // the old one stays.
    bool install(const Files::Path& folder);
    // For what is made of texts and tables of the assets: calls `read` now, and again when an update has
    // replaced them at the login. Later updates only count from the next start on.
    Connection readAssets(std::function<void()> read);
    void rereadAssets() { assetsReplaced(); }

    // Chooses again. An update that isn't newer than the package is deleted.
    void reloadVersion();

private:
    const Files::Path replacedPath; // holds the old update for the moment in which a new one takes its place

    ReleaseVersion packaged;
    ReleaseVersion installed; // "0.0.0" until there is one
    ReleaseVersion current;
    std::string packagedUpdateKey;
    Signal<> assetsReplaced;
    std::string packagedServerAuthority;
};
inline Bootloader& bootloader() {
    return Bootloader::alive();
}

// The version of the assets in a folder. One that can't be read counts as "0.0.0", and the log says so.
ReleaseVersion readReleaseVersion(const Files::Path& folder);
