#include "tools/restlessHand/moodyPhone.h"

#include "app/ui/buy/testPayment.h"
#include "engine/engine.h"

namespace {

constexpr double TRIPS = 0.02;        // to the background, in percent of all frames
constexpr double LONGEST_TRIP = 7200; // seconds
constexpr double LONGEST_WAIT = 20;   // seconds until a late answer

} // namespace

MoodyPhone::MoodyPhone(uint64_t seed) : chance(seed) {
    defineTestPayment(shop);
    // These belong to the phone, and don't change while it runs.
    const std::string channel = std::to_string(seed % 2 == 0 ? 5 : 1 + seed % 4);
    answerAtOnce("getPlatformConfig", {channel, channel, ""});
    answerAtOnce("getDevicesID", {"moody", "moody", ""});
    answerAtOnce("getRuntimeVersion", {"1.9", "1.9", ""});
    answerAtOnce("getRuntimeFeature", {R"({"miguPay": true, "networkStatus": true, "deviceInfo": true})"});
    answerAtOnce("getDeviceInfo", {R"({"model": "moody", "sdk": "30"})", "", "{", "[]"});
    answerAtOnce("hasAds", {"true", "true", "false", "", "?"});

    answerInItsTime("showAds", {"onRewarded", "onAdClosed", "onAdShown", "onAdFailed", ""});
    answerInItsTime("login",
                    {R"({"result": 1, "data": {"sdkUserId": "17"}})", R"({"result": 0})",
                     R"({"result": 1, "data": {"sdkUserId": 18}})", "", "{", R"({"result": 1, "data": 3})"});
    answerInItsTime("registerNetworkStatusHandler",
                    {R"({"type": 1, "typeName": "WIFI", "subtype": 0, "subtypeName": ""})",
                     R"({"type": -1, "typeName": "", "subtype": 0, "subtypeName": ""})", "", "{"});
    for (const auto* method : {"pay", "doBilling", "MiGuDoBilling"})
        engine().phone.define(method, [this](const Phone::Call& call) { pay(call); });
    engine().phone.define("restartApplication", [](const Phone::Call&) {});
    engine().phone.define("exitGame", [](const Phone::Call&) {});
}

void MoodyPhone::passFrame(ManualClock& clock) {
    if (!isLikely(TRIPS))
        return;
    engine().touches.cancelAll();
    engine().notices.wentToBackground();
    clock.advance(chance.real() * (isLikely(50) ? 5 : LONGEST_TRIP));
    engine().notices.cameToForeground();
}

void MoodyPhone::answerAtOnce(const char* method, std::vector<std::string> texts) {
    engine().phone.define(
        method, [this, texts = std::move(texts)](const Phone::Call& call) { call.reply(choose(texts)); });
}

void MoodyPhone::answerInItsTime(const char* method, std::vector<std::string> texts) {
    engine().phone.define(method, [this, texts = std::move(texts)](const Phone::Call& call) {
        for (int answers = chance.integer(0, 3); answers > 0; --answers)
            engine().timers.later(chooseDelay(), [call, text = choose(texts)] { call.reply(text); });
    });
}

void MoodyPhone::pay(const Phone::Call& call) {
    if (isLikely(50))
        return shop.call("pay", call.arguments, call.answer);
    for (int answers = chance.integer(0, 3); answers > 0; --answers) {
        const std::string function = choose({"onOppoPaymentCallBack", "onMiguPaymentCallBack"});
        const std::string result = choose({"Cancelled", "Failed", "Otherpay", "", "?"});
        engine().timers.later(chooseDelay(), [=] { engine().phone.callsGame(function, result); });
    }
}

std::string MoodyPhone::choose(const std::vector<std::string>& texts) {
    return texts[static_cast<size_t>(chance.integer(0, static_cast<int>(texts.size()) - 1))];
}

double MoodyPhone::chooseDelay() {
    return isLikely(50) ? 0 : chance.real() * LONGEST_WAIT;
}
