// Advertisements, which the phone's native side shows. There are none before the player's progress is loaded,
// and none at all on systems other than Android.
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
    // Where an ad lies on the screen, in the units of the phone's native side. Only ads that are part of a
    // page need it.
    struct Place {
        int x, y, width, height;
    };
    std::optional<Place> place = {};
    // Called with what becomes of the ad: "onRewarded", "onAdClosed" and others. Called at once, with an
    // empty text, when no ad can be shown yet.
    std::function<void(const std::string& event)> callback = {};
};

class Ads final : public Current<Ads> {
public:
    void showAds(const AdOptions& options) const;
    void hideAds(AdType type) const;
    bool hasAds(AdType type, std::string_view page = {}) const; // whether one is loaded and can be shown

    void showBanner() const;
    void hideBanner() const;
    void showNative() const; // the ad on the pause page
    void hideNative() const;
    void showInterstitialBeforeFailure() const;
    void showInterstitialBeforeVictory() const;
    void showInterstitialAfterPause() const;

    // Whether to offer a film that earns more steps after a lost level. It is offered now and then, to
    // players who hardly pay.
    bool checkVideo() const;
    // Calls `onRewarded` when the player has earned the reward, and `onBack` when he is in the game without
    // it. The reward may still come after that. Each is called once at most, and so below.
    void showVideo(std::function<void()> onRewarded, std::function<void()> onBack) const;
    // Whether there is an ad that earns a gift before a level.
    bool checkGift() const;
    // Closing this ad earns the gift, too.
    void showGift(std::function<void()> onRewarded, std::function<void()> onBack) const;

private:
    struct Film;
    void showFilm(const AdOptions& options, Film film) const;
};
inline Ads& ads() {
    return Ads::alive();
}
