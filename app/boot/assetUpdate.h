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
    std::vector<std::string> notSupportedRuntime; // native shells that are too old to go on
    std::map<std::string, std::string>
        latestMajorVersion;    // by "1.2": what an app of that kind installs by itself
    bool updateFailed = false; // at this start; the player is not asked to try again
};

// What the player may be offered.
struct LatestVersionInfo {
    std::string toVersion;
    double size = 0; // of the download, in bytes
};

struct UpdateRequest {
    bool isLatest = false; // the player asked for it
    std::string target;
    std::string assetsServer;                       // address of the server, with "/" at its end
    std::function<void(double percent)> onProgress; // 0 to 100
    // One of these is called, once, and never before the next frame.
    std::function<void()> onSuccess;
    std::function<void()> onFailure;
};

class AssetUpdate final : public Current<AssetUpdate> {
public:
    AssetUpdate();
    ~AssetUpdate();

    // Asks the server for its update info. Nothing hears of the end: look at these two.
    void requestUpdateInfo(const std::string& assetsServer);
    std::optional<UpdateInfo> updateInfo;
    std::string missingInfoReason; // why there is none

    // Installs the step from the current version to the target. Only one runs at a time:
    // when a second window asks for the same step, that window hears of the end in place of the first one.
    void updateAssets(UpdateRequest request);

    // Whether there is a version that the player may be offered.
    bool isFoundLatestVersion() const;

    // Tells the latest version and the size of its bundle in bytes, 0 when it can't be learnt. Only when
    // there is an update info.
    using OnLatestVersion = std::function<void(const std::string& version, uint64_t size)>;
    void requestLatestVersionInfo(const std::string& assetsServer, OnLatestVersion callback);

private:
    struct Running;

    void onManifest(const HttpResponse& response);
    void onZip(const HttpResponse& response);
    // The fault says what is wrong with the new version; empty when it is whole.
    void onUnpacked(const std::string& fault);
    void expectProgress();
    void fail(const std::string& reason);
    void end(bool isInstalled);

    const Files::Path downloadFolder;
    Connection infoRequest;
    Connection sizeRequest;
    std::unique_ptr<Running> running;
    uint64_t latestSize = 0; // once it is known
};
inline AssetUpdate& assetUpdate() {
    return AssetUpdate::alive();
}
