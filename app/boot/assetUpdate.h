// Brings newer assets to a game that is already installed: levels, layouts, pictures, sounds, texts and
// tables.
//
// A server names the versions, and holds a signed bundle for each step from one to another. A bundle is
// installed whole or not at all: it is checked, unpacked beside the installed update, and put in its place at
// the end.
#pragma once

#include "app/boot/updateBundle.h"
#include "base/current.h"
#include "engine/core/signal.h"
#include "engine/core/timers.h"
#include "engine/files/files.h"

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

struct HttpResponse;

// What the update server says.
struct UpdateInfo {
    std::string latestVersion;
    std::vector<std::string> notSupportedRuntime; // versions of the native app that are too old to go on
    // By "1.2": the version that assets 1.2.x install at the start, without asking.
    std::map<std::string, std::string> latestMajorVersion;
    bool updateFailed = false; // an update failed since the start, so the player isn't asked to try again
};

// What the player may be offered.
struct LatestVersionInfo {
    std::string toVersion;
    double size = 0; // bytes to download
};

struct UpdateRequest {
    bool isLatest = false; // the player asked for it; otherwise it comes by itself at the start
    std::string target;
    std::string assetsServer;                       // address of the update server, with "/" at its end
    std::function<void(double percent)> onProgress; // 0 to 100
    // Exactly one of these two is called, and never before the next frame.
    std::function<void()> onSuccess;
    std::function<void()> onFailure;
};

class AssetUpdate final : public Current<AssetUpdate> {
public:
    AssetUpdate();
    ~AssetUpdate();

    // Asks the server for its update info. There is no callback: the next two members hold the result.
    void requestUpdateInfo(const std::string& assetsServer);
    std::optional<UpdateInfo> updateInfo;
    std::string missingInfoReason; // why `updateInfo` is empty

    // Installs the step from the current version to the target. Only one update runs at a time: when a second
    // window asks for the same step, its callbacks replace those of the first.
    void updateAssets(UpdateRequest request);

    // Whether there is a newer version to offer to the player.
    bool isFoundLatestVersion() const;

    // Reports the latest version and the size of its bundle in bytes, or 0 when the size can't be found out.
    // Only allowed when `updateInfo` is known.
    using OnLatestVersion = std::function<void(const std::string& version, uint64_t size)>;
    void requestLatestVersionInfo(const std::string& assetsServer, OnLatestVersion callback);

private:
    struct Running;

    void onManifest(const HttpResponse& response);
    void onZip(const HttpResponse& response);
    // The fault says what is wrong with the new version; it is empty when all is well.
    void onUnpacked(const std::string& fault);
    void expectProgress();
    void fail(const std::string& reason);
    void end(bool isInstalled);

    const Files::Path downloadFolder;
    Connection infoRequest;
    Connection sizeRequest;
    std::unique_ptr<Running> running;
    uint64_t latestSize = 0; // bytes; 0 until it is known
};
inline AssetUpdate& assetUpdate() {
    return AssetUpdate::alive();
}

// Lets the game go on with the new assets after an update: everything that was read from the old ones is
// forgotten or read again. The scene still shows what it was made from, so the login has to be opened anew.
void changeToNewAssets();
