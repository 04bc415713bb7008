#include "app/ui/payOption.h"

#include "app/event/eventBus.h"
#include "app/models/offers/paymentType.h"
#include "app/screens/utils.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

#include <algorithm>

namespace {

constexpr auto NAME = "payOption";

constexpr struct {
    Channel channel;
    EventType<NoPayload> payAgain; // repeats the player's order over this channel
    EventType<NoPayload> goldPage; // shows what the shop sells over this channel
} SWITCHES[] = {
    {Channel::OPPO, eventType::switch_oppopay_handle, eventType::switch_oppo_goldpage_handle},
    {Channel::MIGU, eventType::switch_migupay_handle, eventType::switch_migu_goldpage_handle},
    {Channel::MEIZU, eventType::switch_meizupay_handle, eventType::switch_meizu_goldpage_handle},
    {Channel::VAREK, eventType::switch_varekpay_handle, eventType::switch_varek_goldpage_handle},
};

void switchTo(Channel chargeType) {
    const auto goods = paymentType().goodsType;
    const bool isOrder = goods == StoreType::GIFT || goods == StoreType::IN_GAME;
    const auto* const found = std::ranges::find_if(
        SWITCHES, [=](const auto& candidate) { return candidate.channel == chargeType; });
    if (found != std::end(SWITCHES))
        return eventBus().dispatch(isOrder ? found->payAgain : found->goldPage);
    logLine((isOrder ? "utils.showPayOption GoodsType error, chargeType ="
                     : "utils.showPayOption error, chargeType =") +
            std::to_string(static_cast<int>(chargeType)));
}

void leave(Node& dialog) {
    showTextTip(getStr("cancelpaytip"));
    dialog.removeFromParent();
}

} // namespace

void showPayOption(Channel chargeType, std::string_view result) {
    Scene* const scene = engine().stage.running();
    if (!scene)
        return logLine("can't find scene in showPayOption");
    Node& dialog = *scene->add(engine().layouts.make("ui/common/payOption.csb"));
    dialog.name = NAME;
    engine().touches.cancelAll();
    part<Label>(dialog, "board/reason")
        .setText(result == "Failed" ? getStr("payfailedtip") : getStr("cancelpaytip"));
    const std::string offer = getStr(chargeType == Channel::OPPO ? "oppopaytip" : "smspaytip");
    part<Label>(dialog, "board/offer").setText(offer);
    auto& confirm = part<Button>(dialog, "board/confirm");
    confirm.letRead(offer);
    confirm.setClickHandler([&dialog, chargeType] {
        guarded([=] { switchTo(chargeType); });
        dialog.removeFromParent();
    });
    part<Button>(dialog, "board/cancel").setClickHandler([&dialog] { leave(dialog); });
}

bool leavePayOption() {
    Scene* const scene = engine().stage.running();
    Node* const dialog = scene ? scene->child(NAME) : nullptr;
    if (dialog)
        leave(*dialog);
    return dialog != nullptr;
}
