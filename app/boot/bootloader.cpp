/*
 * Chooses between the packaged assets and an installed update, and sets the order of the folders
 * in which files are looked for. The constructor first tidies up after a swap that was cut short,
 * and install swaps in a new folder. Both then call reloadVersion, which settles the current
 * version and removes an update that isn't newer than the package.
 */
#include "app/boot/bootloader.h"

#include "base/log.h"
#include "engine/engine.h"
#include "engine/files/json.h"

#include <fmt/format.h>

namespace {

constexpr auto VERSION_FILE = "version/version.json";

ReleaseVersion releaseVersionOf(const Json& record, const Files::Path& file) {
    const std::string text = record["releaseVersion"].text("0.0.0");
    const auto version = ReleaseVersion::parse(text);
    if (!version)
        logLine(fmt::format("{} names no version: \"{}\"", file.string(), text));
    return version.value_or(ReleaseVersion());
}

} // namespace

ReleaseVersion readReleaseVersion(const Files::Path& folder) {
    const Files::Path file = folder / VERSION_FILE;
    return releaseVersionOf(readJson(engine().files, file), file);
}

Bootloader::Bootloader()
    : externalAssetsPath(engine().files.writable / "externalAssets"),
      replacedPath(engine().files.writable / "replacedAssets") {
    Files& files = engine().files;
    if (!files.exists(externalAssetsPath) && files.exists(replacedPath))
        // The game ended while a new update took the old one's place.
        files.move(replacedPath, externalAssetsPath);
    // Anything still here is the old version of a swap that got as far as putting the new one in
    // place.
    files.remove(replacedPath);
    for (const auto* folder : {"src", "res", "pb"})
        files.searchLast(folder);
    // Must be read before the update's folders go to the front of the search, or this relative
    // path would find the installed version file instead.
    const Json package = readJson(files, VERSION_FILE);
    packaged = releaseVersionOf(package, VERSION_FILE);
    packagedUpdateKey = package["updateKey"].text();
    packagedServerAuthority = package["serverAuthority"].text();
    reloadVersion();
    for (const auto* folder : {"src", "res", "pb", "version", ""})
        files.searchFirst(externalAssetsPath / folder);
}

bool Bootloader::install(const Files::Path& folder) {
    Files& files = engine().files;
    const bool hadOne = files.exists(externalAssetsPath);
    // The old version is set aside rather than deleted, so that it can come back if the second
    // move fails or the game ends between the two.
    if (hadOne && !files.move(externalAssetsPath, replacedPath))
        return false;
    const bool isInstalled = files.move(folder, externalAssetsPath);
    if (isInstalled)
        files.remove(replacedPath);
    else if (hadOne)
        files.move(replacedPath, externalAssetsPath);
    reloadVersion();
    return isInstalled;
}

void Bootloader::reloadVersion() {
    Files& files = engine().files;
    if (files.exists(externalAssetsPath / VERSION_FILE))
        installed = readReleaseVersion(externalAssetsPath);
    // Equal versions count as not newer: with 1.3.0 on both sides the packaged assets win.
    const bool isNewer = installed > packaged;
    if (!isNewer && files.exists(externalAssetsPath)) {
        logLine(fmt::format("The installed assets {} give way to the packaged {}", installed.text(),
                            packaged.text()));
        files.remove(externalAssetsPath);
    }
    current = isNewer ? installed : packaged;
}

Connection readAssets(std::function<void()> read) {
    // Reads once right away; the connection then repeats it whenever the assets are replaced.
    read();
    return bootloader().assetsReplaced.connect(std::move(read));
}
