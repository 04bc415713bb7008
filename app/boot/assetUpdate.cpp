/*
 * Downloads a signed bundle, builds the new version beside the installed one and lets the
 * bootloader swap it in. updateAssets asks for the manifest, onManifest for the zip, onZip has it
 * unpacked on another thread, and onUnpacked installs the result. Success and failure both pass
 * through end, which clears `running` one frame later; until then an update counts as under way.
 * The update info and the size of the latest bundle are requested apart from this, on connections
 * of their own.
 */
#include "app/boot/assetUpdate.h"

#include "app/boot/bootloader.h"
#include "engine/engine.h"
#include "engine/files/json.h"
#include "engine/files/signature.h"
#include "engine/files/unzip.h"
#include "engine/graphics/frameAnimation.h"
#include "engine/graphics/loader.h"
#include "engine/graphics/pictures.h"
#include "engine/layout/layouts.h"
#include "engine/network/http.h"
#include "engine/text/fonts.h"

#include <fmt/format.h>

namespace {

constexpr double MOST_SILENCE = 7; // seconds without progress, after which an update fails
// 512 MiB. The shift is done in int, where 2^29 still fits; 2048 << 20 would overflow before it is
// widened.
constexpr uint64_t LARGEST_BUNDLE = 512 << 20;

std::string describe(const HttpResponse& response) {
    return response.error.empty() ? "the server answers " + std::to_string(response.status) : response.error;
}

// A downloaded bundle, and where it goes.
struct Delivery {
    UpdateBundle bundle;
    std::string signature;
    std::string updateKey;
    Files::Path zip;
    Files::Path installed;
    Files::Path fresh;
};

// Makes the new version in a fresh folder. The bundle holds only what has changed, so it is unpacked over a
// copy of the installed version. Returns what is wrong, or an empty text.
std::string unpack(const Delivery& delivery) {
    const auto& [bundle, signature, updateKey, zip, installed, fresh] = delivery;
    Files& files = engine().files;
    // Checked before anything is written, so no file of an unsigned zip reaches the fresh folder.
    if (!isSigned(bundle.signedText(fileDigest(zip)), signature, updateKey))
        return "the bundle isn't signed by the game's makers";
    // The copy must come before the unpacking, so that the bundle's files replace the older ones.
    // Without an installed update the zip is unpacked alone.
    if (files.exists(installed) && !files.copy(installed, fresh))
        return "the installed version can't be copied";
    if (const std::string fault = unzip(files, zip, fresh); !fault.empty())
        return "the bundle can't be unpacked: " + fault;
    // The copied version brings its own version file along, so a bundle that doesn't replace it is
    // caught here: after a step from 1.2.3 to 1.2.5 the file must say 1.2.5.
    if (readReleaseVersion(fresh) != bundle.target)
        return "the bundle holds another version than " + bundle.target.text();
    return "";
}

} // namespace

struct AssetUpdate::Running {
    // The timer's function holds a bare pointer to the AssetUpdate, so it mustn't fire once that
    // is gone.
    ~Running() { silence.stop(); }

    UpdateRequest request;
    UpdateBundle bundle;
    std::string server; // address of the folder that holds the bundle
    std::string signature;
    Connection transfer;
    Timer silence;
    std::shared_ptr<void> unpacking;
};

AssetUpdate::AssetUpdate() : downloadFolder(engine().files.writable / "updateDownload") {
    engine().files.remove(downloadFolder); // left behind when the game was ended during an update
}

// Defined here because the unique_ptr can delete Running only where that type is complete.
AssetUpdate::~AssetUpdate() = default;

void AssetUpdate::requestUpdateInfo(const std::string& assetsServer) {
    // Set before the request goes out, so there is a reason to show even while no answer has come.
    missingInfoReason = "the update server is silent";
    infoRequest =
        engine().http.get({.url = assetsServer + "updateInfo.json"}, [this](const HttpResponse& response) {
            const Json answer = response.isOk() ? parseJson(response.text).value : Json();
            if (!answer["latestVersion"].isText()) {
                missingInfoReason =
                    response.isOk() ? "the update server names no version" : describe(response);
                return;
            }
            UpdateInfo& info = updateInfo.emplace();
            info.latestVersion = answer["latestVersion"].text();
            for (const Json& version : answer["notSupportedRuntime"].items())
                info.notSupportedRuntime.push_back(version.text());
            for (const auto& [majorMinor, version] : answer["latestMajorVersion"].members())
                info.latestMajorVersion[majorMinor] = version.text();
        });
}

void AssetUpdate::updateAssets(UpdateRequest request) {
    if (running) {
        require(running->request.target == request.target, "Another update is under way");
        // The download goes on with the address and bundle worked out at the start, so of the new
        // request only the callbacks matter.
        running->request = std::move(request);
        return;
    }
    // Made before the target is checked, since fail and end work on `running`.
    running = std::make_unique<Running>();
    running->request = std::move(request);
    const std::string& targetText = running->request.target;
    const auto target = ReleaseVersion::parse(targetText);
    if (!target)
        return fail(fmt::format("\"{}\" is no version", targetText));

    running->bundle = {bootloader().getVersion(), *target};
    running->server = running->request.assetsServer + running->bundle.folder(running->request.isLatest);
    running->transfer = engine().http.get({.url = running->server + running->bundle.manifestName()},
                                          [this](const HttpResponse& response) { onManifest(response); });
    expectProgress();
}

// Starts the 7 seconds anew. It is called for each download and whenever bytes arrive, so a slow
// download may take long as long as it keeps moving.
void AssetUpdate::expectProgress() {
    running->silence.stop();
    running->silence = engine().timers.after(
        MOST_SILENCE, [this] { fail("##################### UPDATE TIME OUT ################"); });
}

void AssetUpdate::onManifest(const HttpResponse& response) {
    if (!response.isOk())
        return fail("no manifest: " + describe(response));
    const std::string zipName = running->bundle.zipName();
    const Json entry = parseJson(response.text).value["assets"][zipName];
    if (!entry.isObject())
        return fail("the manifest doesn't describe " + zipName);
    running->signature = entry["signature"].text();
    const auto onProgress = [this](uint64_t bytes, uint64_t total) {
        // The wait is renewed even when the total size is unknown, but then no percentage can be
        // worked out. 30 of 120 bytes give 25.
        expectProgress();
        if (running->request.onProgress && total > 0)
            running->request.onProgress(100.0 * static_cast<double>(bytes) / static_cast<double>(total));
    };
    running->transfer = engine().http.get({.url = running->server + zipName,
                                           .file = downloadFolder / zipName,
                                           .onProgress = onProgress,
                                           .mostBytes = LARGEST_BUNDLE},
                                          [this](const HttpResponse& zip) { onZip(zip); });
    expectProgress();
}

void AssetUpdate::onZip(const HttpResponse& response) {
    if (!response.isOk())
        return fail("no bundle: " + describe(response));
    // Unpacking reports no progress, so the timer would fail an update that needs more than 7
    // seconds for it.
    running->silence.stop();
    // Another thread copies and unpacks the many files, so that the screen doesn't freeze.
    const Bootloader& loader = bootloader();
    // The other thread gets copies of all it needs and doesn't touch this object, which goes on
    // being used meanwhile.
    const Delivery delivery{.bundle = running->bundle,
                            .signature = running->signature,
                            .updateKey = loader.updateKey(),
                            .zip = downloadFolder / running->bundle.zipName(),
                            .installed = loader.externalAssetsPath,
                            .fresh = downloadFolder / "new"};
    // Starts out as a fault, so that only an unpack that has run to its end can clear it.
    const auto fault = std::make_shared<std::string>("the bundle can't be unpacked");
    running->unpacking = engine().loader.load({.steps = {[=]() -> std::function<void()> {
                                                   *fault = unpack(delivery);
                                                   return nullptr;
                                               }},
                                               .finished = [=, this] { onUnpacked(*fault); }});
}

void AssetUpdate::onUnpacked(const std::string& fault) {
    if (!fault.empty())
        return fail(fault);
    // Installing moves the folder out of the download folder, so end can then remove the latter
    // without touching the new version.
    if (!bootloader().install(downloadFolder / "new"))
        return fail("the new version can't take the place of the old one");
    logLine("Updated to " + running->bundle.target.text());
    end(true);
}

void AssetUpdate::fail(const std::string& reason) {
    logLine("The update failed: " + reason);
    end(false);
}

void AssetUpdate::end(bool isInstalled) {
    // Both are stopped now, so that neither a timeout nor a late answer ends the same update a
    // second time before the next frame.
    running->silence.stop();
    running->transfer.disconnect();
    // This may run within a callback of the transfer, which is deleted here. So it waits for the next frame.
    running->silence = engine().timers.nextFrame([this, isInstalled] {
        // Copied out because the reset destroys the request. Both the reset and the removal come
        // before the call: the callback may start another update, which needs `running` empty and
        // would lose its files if the folder were removed afterwards.
        const auto callback = isInstalled ? running->request.onSuccess : running->request.onFailure;
        running.reset();
        engine().files.remove(downloadFolder);
        if (callback)
            callback();
    });
}

bool AssetUpdate::isFoundLatestVersion() const {
    const auto latest = updateInfo ? ReleaseVersion::parse(updateInfo->latestVersion) : std::nullopt;
    if (!latest || updateInfo->updateFailed)
        return false;
    // The player isn't asked about a newer patch: the next start installs it.
    ReleaseVersion current = bootloader().getVersion();
    // With 1.2.3 in use and 1.2.9 the latest, both sides are 1.2.9 and nothing is offered. With
    // 1.3.0 the latest, 1.2.0 is compared, and the player is asked.
    current.patch = latest->patch;
    return *latest > current;
}

void AssetUpdate::requestLatestVersionInfo(const std::string& assetsServer, OnLatestVersion callback) {
    require(updateInfo.has_value(), "The latest version isn't known");
    const std::string latestText = updateInfo->latestVersion;
    const auto latest = ReleaseVersion::parse(latestText);
    // A size once found is used again; 0 counts as unknown and leads to a new request. On this
    // path the callback runs before the function returns, otherwise when the server has answered.
    if (latestSize > 0 || !latest)
        return callback(latestText, latestSize);
    const UpdateBundle bundle{bootloader().getVersion(), *latest};
    const std::string url = assetsServer + bundle.folder(true) + bundle.manifestName();
    logLine("requestLatestVersionInfo url = " + url);
    sizeRequest = engine().http.get({.url = url}, [=, this](const HttpResponse& response) {
        const ParsedJson manifest = parseJson(response.text);
        // A bad answer is only logged. The code goes on, so the caller still hears back, with a
        // size of 0.
        if (!manifest)
            logLine("requestLatestVersionInfo error response = " + describe(response));
        latestSize = manifest.value["assets"][bundle.zipName()]["fileSize"].integer<uint64_t>();
        callback(latestText, latestSize);
    });
}

void changeToNewAssets() {
    engine().layouts.forget();
    engine().fonts.forget();
    engine().frameAnimations = {};
    engine().pictures.forget();
    engine().audio.forget();
    // Comes after the forgetting, so that what is read again isn't taken from the old contents.
    bootloader().rereadAssets();
}
