/*
 * Passes requests for ads to the phone's native side as a type number and a JSON text. The banner,
 * native and interstitial methods are fixed sets of options for showAds and hideAds. The two ads
 * that earn something go through showFilm, where a shared Film turns the phone's events, or its
 * silence, into at most one call of each callback.
 */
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
// Seconds of play without a word from the phone. While a film covers the game, no time passes there.
constexpr double LONGEST_LOADING = 8; // until the film must have come
constexpr double PATIENCE = 3;        // after it

bool isOpen() {
    return LevelInfo::current() != nullptr; // there are no ads before the login
}

// The number is the position in AdType, so BANNER goes out as "1". Reordering the enum would
// change what the native side is asked for.
std::string numberOf(AdType type) {
    return std::to_string(static_cast<int>(type));
}

// Marks who is logged in; the path is empty while nobody is.
Files::Path playersFolder() {
    return AccountInfo::current() ? accountInfo().getAccountPath() : Files::Path();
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

// The phone is asked last, and only when the first two tests pass. An amount of 499 passes and 500
// doesn't; a draw of 10 passes and 11 doesn't. The draw is new on each call, so two calls in a row
// may differ.
bool Ads::checkVideo() const {
    return playerInfo().record.payAmount <= MOST_PAID_FOR_VIDEO &&
           engine().random.integer(1, 100) <= VIDEO_CHANCE && hasAds(AdType::VIDEO, adPage::FAIL);
}

struct Ads::Film {
    std::vector<std::string_view> earning; // the events that earn the reward
    std::function<void()> onRewarded, onBack;
    Timer waiting = {};
    Connection covering = {};

    // Earning events are tested first, so "onAdClosed" pays for a gift but brings the player back
    // from a video. A reward drops `onBack`, so a closing event after it does nothing. In the
    // other order both run: `onBack` on closing, then `onRewarded` when the reward comes late.
    void hear(std::string_view event) {
        if (std::ranges::count(earning, event) > 0) {
            onBack = nullptr;
            call(onRewarded);
        } else if (event == "onAdClosed" || event.empty()) {
            call(onBack);
        }
    }

    // Brings the player back after so many seconds.
    static void waitFor(const std::shared_ptr<Film>& film, double seconds) {
        // The timer's function shares ownership of the film, so the film is still there when the
        // time is up.
        film->waiting = engine().timers.after(seconds, [film] { film->hear(""); });
    }

private:
    static void call(std::function<void()>& callback) {
        // The callback is emptied before it runs, so an event that arrives again, even during the
        // call, finds nothing to do.
        if (const auto once = std::exchange(callback, nullptr))
            once();
    }
};

// Some phones never say what has become of a film, and some films never come.
void Ads::showFilm(const AdOptions& options, Film film) const {
    // Elsewhere the reward is given at once, without a film. `onRewarded` must be set, since it is
    // called here without a test.
    if (!bridge().isAndroid())
        return film.onRewarded();
    const auto shown = std::make_shared<Film>(std::move(film));
    AdOptions heard = options;
    heard.callback = [shown, player = playersFolder()](const std::string& event) {
        if (player == playersFolder()) // what comes when somebody else has logged in isn't his
            shown->hear(event);
    };
    showAds(heard);
    // This wait starts even if showAds has already answered with an empty text. `onBack` is spent
    // by then, so the end of the wait changes nothing.
    Film::waitFor(shown, LONGEST_LOADING);
    // The film owns this connection, so a shared pointer in it would form a ring and keep the film
    // alive for good.
    shown->covering = engine().notices.wentToBackground.connect([seen = std::weak_ptr(shown)] {
        if (const auto kept = seen.lock())
            Film::waitFor(kept, PATIENCE);
    });
}

void Ads::showVideo(std::function<void()> onRewarded, std::function<void()> onBack) const {
    showFilm({.type = AdType::VIDEO, .page = adPage::FAIL},
             {{"onRewarded"}, std::move(onRewarded), std::move(onBack)});
}

// True on other systems, in line with showFilm, which gives the reward there without an ad.
bool Ads::checkGift() const {
    return !bridge().isAndroid() || hasAds(AdType::GIFT);
}

// As closing earns too, `onBack` is left for the empty event: no ad can be shown yet, or the wait
// has run out.
void Ads::showGift(std::function<void()> onRewarded, std::function<void()> onBack) const {
    showFilm({.type = AdType::GIFT},
             {{"onRewarded", "onAdClosed"}, std::move(onRewarded), std::move(onBack)});
}
