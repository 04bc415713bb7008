// Installs the newest version when the player wants it, and hands over the gift for that after the restart.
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
        bool canUpdate = false; // else the gift waits
    };

    explicit UpdateUI(const Arguments& arguments) : canUpdate(arguments.canUpdate) {}

    void onCreated() override;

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

// "1.50MB"
std::string sizeToString(double bytes);
