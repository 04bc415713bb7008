#include "app/boot/bootloader.h"

#include "engine/core/log.h"
#include "engine/engine.h"
#include "engine/files/json.h"

namespace {

constexpr auto VERSION_FILE = "version/version.json";

ReleaseVersion releaseVersionOf(const Json& record, const Files::Path& file) {
    const std::string text = record["releaseVersion"].text("0.0.0");
    const auto version = ReleaseVersion::parse(text);
    if (!version)
        logLine(file.string() + " names no version: \"" + text + "\"");
    return version.value_or(ReleaseVersion());
}

} // namespace

ReleaseVersion readReleaseVersion(const Files::Path& folder) {
    const Files::Path file = folder / VERSION_FILE;
    return releaseVersionOf(readJson(engine().files, file), file);
}

Bootloader::Bootloader() : externalAssetsPath(engine().files.writable / "externalAssets") {
    Files& files = engine().files;
    for (const auto* folder : {"src", "res", "pb"})
        files.searchLast(folder);
    const Json package = readJson(files, VERSION_FILE);
    packaged = releaseVersionOf(package, VERSION_FILE);
    packagedUpdateKey = package["updateKey"].text();
    reloadVersion();
    for (const auto* folder : {"src", "res", "pb", "version", ""})
        files.searchFirst(externalAssetsPath / folder);
}

void Bootloader::reloadVersion() {
    Files& files = engine().files;
    if (files.exists(externalAssetsPath / VERSION_FILE))
        installed = readReleaseVersion(externalAssetsPath);
    const bool isNewer = installed > packaged;
    if (!isNewer)
        files.remove(externalAssetsPath);
    current = isNewer ? installed : packaged;
}
