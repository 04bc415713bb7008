/*
 * Fills in the facts through the bridge, asking just for what the native side says it supports;
 * off Android, only the model is set, to "pc".
 */
#include "app/sdk/deviceFacts.h"

#include "app/sdk/bridge.h"

void DeviceFacts::ask() {
    const Bridge& phone = ::bridge();
    if (!phone.isAndroid()) {
        model = "pc";
        return;
    }
    if (phone.hasFeature("chargeType"))
        iccid = phone.ask("getDeviceIccid");
    if (!phone.hasFeature("deviceInfo"))
        return;
    const Json info = parseJson(phone.ask("getDeviceInfo")).value;
    model = info["model"].text(model);
    sdk = info["sdk"].integer(sdk);
}
