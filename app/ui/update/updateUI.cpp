/*
 * Offers either an update of the game or the gift for one, depending on `canUpdate`. For an update
 * it asks for the latest version, shows the size, downloads on a tap and restarts the game. For
 * the gift it sends the stored version to the servers and plays the award. What touches the window
 * is tied to its life, while recording the installed version is not.
 */
#include "app/ui/update/updateUI.h"

#include "app/boot/assetUpdate.h"
#include "app/boot/environment.h"
#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/language/languageConfig.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/playerInfo.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/network/rpcService.h"
#include "app/screens/sceneManager.h"
#include "app/screens/utils.h"
#include "app/ui/award/awardAnimation.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/image.h"
#include "engine/controls/percentBar.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"

#include <cmath>

using namespace clientToServerMsg;

namespace {

constexpr double RESTART_DELAY = 2; // seconds in which the player can read why the game restarts

} // namespace

std::string sizeToString(double bytes) {
    constexpr double MEGABYTE = 1024 * 1024;
    // Changes the unit at exactly one megabyte: 1536 bytes give 1.50KB and 1048576 give 1.00MB.
    return bytes >= MEGABYTE ? fillText("%.2f%s", {bytes / MEGABYTE, "MB"})
                             : fillText("%.2f%s", {bytes / 1024, "KB"});
}

void UpdateUI::onCreated() {
    pairClickEvent(child("close"), [this] { close(); });
    child<Node>("update1").setVisible(canUpdate);
    child<Node>("update2").setVisible(!canUpdate);
    if (!canUpdate)
        return offerGift();
    // Listens before asking, so that an answer can't be missed. The request's own callback uses
    // nothing of the window and passes the result on as an event.
    life.on(eventType::get_latestversion_info,
            [this](const LatestVersionInfo& latest) { offerUpdate(latest); });
    assetUpdate().requestLatestVersionInfo(
        environment().assetsServer, [](const std::string& version, uint64_t size) {
            eventBus().dispatch(eventType::get_latestversion_info, {version, static_cast<double>(size)});
        });
}

// ---- The update ----

void UpdateUI::offerUpdate(const LatestVersionInfo& latest) {
    toVersion = latest.toVersion;
    totalDownloadSize = latest.size;
    showProgress(0);
    // The button gets its handler only now, because `update` needs the version and the size.
    pairClickEvent(child("update"), [this] { update(); });
}

void UpdateUI::showProgress(double percent) {
    // Half of 3145728 bytes is 1572864, which is shown as 1.50MB of 3.00MB.
    const std::string done = sizeToString(std::floor(totalDownloadSize * percent / 100));
    child<Label>("updateTip3")
        .setText(languageConfig().getString("update_tips_1", done, sizeToString(totalDownloadSize)));
    child<PercentBar>("progress").setPercent(percent);
}

void UpdateUI::update() {
    // Both buttons are off during the download, so it can't be started twice and the window can't
    // be closed with its button. A failure turns only the close button on again.
    child("update").setEnabled(false);
    child("close").setEnabled(false);
    assetUpdate().updateAssets(
        {.isLatest = true,
         .target = toVersion,
         .assetsServer = environment().assetsServer,
         .onProgress = life.whileOpen([this](double percent) { showProgress(percent); }),
         .onSuccess =
             [version = toVersion, tell = life.whileOpen([this] { onInstalled(); })] {
                 // The player gets a gift for the update after the restart.
                 playerInfo().setUpdateVersion(version);
                 playerInfo().saveToFile();
                 tell();
             },
         .onFailure = life.whileOpen([this] {
             child<PercentBar>("progress").setPercent(0); // what was downloaded is gone
             child<Label>("updateTip3").setText(getStr("update_tips_3"));
             child("close").setEnabled(true);
         })});
}

void UpdateUI::onInstalled() {
    showTextTip(getStr("update_tips_2"));
    life.delayCall(RESTART_DELAY, [] { sceneManager().ways.restart(); });
}

// ---- The gift ----

void UpdateUI::refresh() {
    // Applies to the gift alone: without a stored version there is nothing left to claim.
    if (!canUpdate && playerInfo().getUpdateVersion().empty())
        close(); // the gift has come with an answer for an earlier window
}

void UpdateUI::offerGift() {
    const ItemConfig& items = itemConfig();
    child<Image>("item").setPicture(items.getById(items.idEnum("zhongTi"))->icon);
    pairClickEvent(child("getPrize"), [this] {
        GetUpdatePrizeRequest message;
        // The version is read at the tap, so the request carries the one stored at that moment.
        message.set_version(playerInfo().getUpdateVersion());
        life.act(child("getPrize"), rpc::getUpdatePrize, message,
                 [this](const AwardResponse& reply) { onGift(reply); });
    });
}

// After a network error the window stays open for another try, and other unexpected errors are
// passed over silently. A gift that was already received brings a message and an event but no
// animation.
void UpdateUI::onGift(const AwardResponse& reply) {
    const ErrorCode code = errorCodeOf(reply);
    if (code == ErrorCode::IO_ERROR)
        return showTextTip(getStr("noNetwork"));
    if (code != ErrorCode::SUCCESS && code != ErrorCode::UPDATE_ALREADY_RECEIVED)
        return;
    if (code == ErrorCode::UPDATE_ALREADY_RECEIVED) {
        playerInfo().setUpdateVersion("");
        eventBus().dispatch(eventType::get_update_prize);
        return showTextTip(getStr("update_tips_4"));
    }
    // The animation starts before the window closes, since its starting point is taken from the
    // picture in the window.
    playAwardAnimation(countAwards(recordsOf(reply.awarditems())), child("item").pointToWorld({50, 50}));
    close();
}
