/*
 * Answers the phone's "pay" call with a sheet on the running scene, where the tester picks the
 * outcome. "pay" tells the server and replies "1", "fail" replies "2", "cancel" calls the game
 * back as the phone would, and "silent" closes the sheet without any answer.
 */
#include "app/ui/buy/testPayment.h"

#include "app/models/offers/shopHelper.h"
#include "app/network/httpService.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/phone/phone.h"
#include "engine/text/label.h"

#include <functional>

namespace {

// Reports a payment to the server. It is repeated until the server has answered, since only then the payment
// counts.
void tellServer(const std::string& address) {
    constexpr double AGAIN = 2; // seconds
    constexpr int UNKNOWN_ORDER = 404;
    httpService::request(address, [address](const HttpResponse& response) {
        // A 500 is tried again after two seconds, with no limit on the number of tries. A 404 ends
        // it, since repeating won't make the order known.
        if (!response.isOk() && response.status != UNKNOWN_ORDER)
            engine().timers.later(AGAIN, [address] { tellServer(address); });
    });
}

void askForPayment(const Phone::Call& call) {
    Scene* const scene = engine().stage.running();
    if (!scene)
        return;
    const Json order = parseJson(call.text(0)).value;
    Node& sheet = *scene->add(engine().layouts.make("ui/shop/testPayment.csb"));
    part<Label>(sheet, "board/goods").setText(order["name"].text());
    part<Label>(sheet, "board/price")
        .setText(getStr("currencyToken") +
                 priceText(BuyType::DOLLAR, std::atoi(order["price"].text().c_str())));
    const auto endWith = [&sheet](const char* button, std::function<void()> end) {
        part<Button>(sheet, std::string("board/") + button).setClickHandler([&sheet, end = std::move(end)] {
            // Removing the sheet may drop its last owner, and the button holds this very handler.
            // The extra pointer keeps both alive until end() has run.
            const NodePtr held = sheet.shared_from_this();
            sheet.removeFromParent();
            end();
        });
    };
    endWith("pay", [call, order] {
        // Without a callback address the server isn't told, but the call is still answered with
        // "1".
        if (const std::string server = order["callbackurl"].text(); !server.empty())
            tellServer(server + "?orderId=" + order["orderId"].text());
        call.reply("1");
    });
    endWith("cancel", [] { engine().phone.callsGame("onOppoPaymentCallBack", "Cancelled"); });
    endWith("fail", [call] { call.reply("2"); });
    endWith("silent", [] {});
}

} // namespace

void defineTestPayment(Phone& phone) {
    phone.define("pay", askForPayment);
}
