// Advertising, which the phone's native side shows. Before the player's progress is loaded there is none, and
// off Android there never is.
#pragma once

#include "base/current.h"
#include <functional>
#include <optional>
#include <string>
#include <string_view>

enum class AdType { NONE, BANNER, NATIVE, INTERSTITIAL, VIDEO, GIFT };

// Where in the game an ad appears; the ad network chooses by it.
namespace adPage {
inline constexpr std::string_view GIFT = "gift", HOME = "home", MAIN = "main", PAUSE = "pause", EXIT = "exit",
                                  SWITCHIN = "switchin", APPOUT = "appout", SUCCESS = "success",
                                  FAIL = "fail";
}

struct AdOptions {
    AdType type = AdType::NONE;
    std::string_view page = {};
    // In the phone's own measure; only ads within a page have a place.
    struct Place {
        int x, y, width, height;
    };
    std::optional<Place> place = {};
    // Hears what becomes of the ad: "onRewarded", "onAdClosed" and others. Hears an empty text at once when
    // no ad can be shown yet.
    std::function<void(const std::string& event)> callback = {};
};

class Ads final : public Current<Ads> {
public:
    void showAds(const AdOptions& options) const;
    void hideAds(AdType type) const;
    bool hasAds(AdType type, std::string_view page = {}) const; // one is ready to be shown

    void showBanner() const;
    void hideBanner() const;
    void showNative() const; // on the pause page
    void hideNative() const;
    void showInterstitialBeforeFailure() const;
    void showInterstitialBeforeVictory() const;
    void showInterstitialAfterPause() const;

    // A film that earns more steps after a lost level. Offered now and then, to players who hardly pay.
    bool checkVideo() const;
    void showVideo(std::function<void()> onRewarded) const;
    // An ad that earns a gift before a level.
    bool checkGift() const;
    void showGift(std::function<void()> onDone) const; // called once
};
inline Ads& ads() {
    return Ads::alive();
}
