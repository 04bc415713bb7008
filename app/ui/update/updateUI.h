// Installs the newest version if the player wants it. After the restart, it gives the player a gift for that.
#pragma once

#include "app/screens/uiBase.h"

#include <string>

struct LatestVersionInfo;

namespace clientToServerMsg {
class AwardResponse;
}

class UpdateUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.update.updateUI";
    static constexpr auto assetName = "ui/update/updateUI.csb";
    struct Arguments {
        bool canUpdate = false; // whether there is an update to install; otherwise a gift waits
    };

    explicit UpdateUI(const Arguments& arguments) : canUpdate(arguments.canUpdate) {}

    void onCreated() override;
    void refresh() override;

private:
    void offerUpdate(const LatestVersionInfo& latest);
    void showProgress(double percent);
    void update();
    void onInstalled();
    void offerGift();
    void onGift(const clientToServerMsg::AwardResponse& reply);

    const bool canUpdate;
    std::string toVersion;
    double totalDownloadSize = 0; // bytes
};

// For example "1.50MB".
std::string sizeToString(double bytes);
