#include "app/ads/ads.h"

#include "app/models/account/accountInfo.h"
#include "app/models/account/playerInfo.h"
#include "app/models/levels/levelInfo.h"
#include "app/sdk/bridge.h"
#include "engine/engine.h"

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

namespace {

constexpr int MOST_PAID_FOR_VIDEO = 499; // cents
constexpr int VIDEO_CHANCE = 10;         // percent

bool isOpen() {
    return LevelInfo::current() != nullptr; // there are no ads before the login
}

std::string numberOf(AdType type) {
    return std::to_string(static_cast<int>(type));
}

Files::Path playersFolder() {
    return AccountInfo::current() ? accountInfo().getAccountPath() : Files::Path();
}

// Calls back at the first of these events, and ignores all reports after that. What comes when somebody else
// has logged in isn't his.
std::function<void(const std::string&)> once(std::vector<std::string> events,
                                             std::function<void()> callback) {
    const auto waiting = std::make_shared<std::function<void()>>(std::move(callback));
    return [events = std::move(events), waiting, player = playersFolder()](const std::string& event) {
        if (*waiting && std::ranges::count(events, event) > 0 && player == playersFolder())
            std::exchange(*waiting, {})();
    };
}

} // namespace

void Ads::showAds(const AdOptions& options) const {
    if (!isOpen()) {
        if (options.callback)
            options.callback("");
        return;
    }
    Json described{{"type", numberOf(options.type)}};
    if (!options.page.empty())
        described.set("page", options.page);
    if (const auto& place = options.place) {
        described.set("x", place->x);
        described.set("y", place->y);
        described.set("width", place->width);
        described.set("height", place->height);
    }
    bridge().call("showAds", {writeJson(described)}, options.callback);
}

void Ads::hideAds(AdType type) const {
    if (isOpen())
        bridge().call("hideAds", {numberOf(type)});
}

bool Ads::hasAds(AdType type, std::string_view page) const {
    return isOpen() && bridge().ask("hasAds", {numberOf(type), page}) == "true";
}

void Ads::showBanner() const {
    showAds({.type = AdType::BANNER});
}

void Ads::hideBanner() const {
    hideAds(AdType::BANNER);
}

void Ads::showNative() const {
    showAds({.type = AdType::NATIVE, .page = adPage::PAUSE, .place = {{-1, 0, 360, 300}}});
}

void Ads::hideNative() const {
    hideAds(AdType::NATIVE);
}

void Ads::showInterstitialBeforeFailure() const {
    showAds({.type = AdType::INTERSTITIAL, .page = adPage::FAIL});
}

void Ads::showInterstitialBeforeVictory() const {
    showAds({.type = AdType::INTERSTITIAL, .page = adPage::SUCCESS});
}

void Ads::showInterstitialAfterPause() const {
    showAds({.type = AdType::INTERSTITIAL, .page = adPage::PAUSE});
}

bool Ads::checkVideo() const {
    return playerInfo().record.payAmount <= MOST_PAID_FOR_VIDEO &&
           engine().random.integer(1, 100) <= VIDEO_CHANCE && hasAds(AdType::VIDEO, adPage::FAIL);
}

void Ads::showVideo(std::function<void()> onRewarded) const {
    if (!bridge().isAndroid())
        return onRewarded();
    showAds({.type = AdType::VIDEO,
             .page = adPage::FAIL,
             .callback = once({"onRewarded"}, std::move(onRewarded))});
}

bool Ads::checkGift() const {
    return !bridge().isAndroid() || hasAds(AdType::GIFT);
}

void Ads::showGift(std::function<void()> onDone) const {
    if (!bridge().isAndroid())
        return onDone();
    showAds({.type = AdType::GIFT, .callback = once({"onRewarded", "onAdClosed"}, std::move(onDone))});
}
