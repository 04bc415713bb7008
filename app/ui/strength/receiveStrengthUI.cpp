#include "app/ui/strength/receiveStrengthUI.h"

#include "app/models/account/messageRecords.h"
#include "app/models/days/receiveStrengthHelper.h"
#include "app/network/rpcService.h"
#include "app/screens/utils.h"
#include "app/ui/award/awardAnimation.h"
#include "app/utils/commonUtil.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"

using namespace clientToServerMsg;

namespace {

constexpr double REFRESH = 5;         // seconds
constexpr Vec2 AWARD_START{250, 150}; // in the picture
constexpr Color USABLE{255, 255, 255}, UNUSABLE{220, 220, 220}, OUTLINE{138, 138, 138};

} // namespace

void ReceiveStrengthUI::onCreated() {
    pairClickEvent(child("close"), [this] { close(); });
    pairClickEvent(child("getStrength"), [this] { claim(); });
    update();
    refreshing = life.createTimer(REFRESH, [](double) { receiveStrengthHelper().sync(); });
    life.on(eventType::receive_strength_change, [this] { update(); });
}

void ReceiveStrengthUI::onRemoved() {
    eventBus().dispatch(eventType::receive_strength_close_handle);
}

void ReceiveStrengthUI::update() {
    const ReceiveStrengthHelper& state = receiveStrengthHelper();
    Control& button = child("getStrength");
    button.setEnabled(state.canReceive());
    auto& text = part<Label>(button, "text");
    text.setText(getStr(state.hasReceived() ? "receive_strength_ui_tips_1" : "receive_strength_ui_tips_2"));
    text.setTextColor(state.canReceive() ? USABLE : UNUSABLE);
    text.setOutline(OUTLINE, 3);
}

// When the answer arrives, the player already has the energy, even if the window has closed.
void ReceiveStrengthUI::claim() {
    const auto onReply = [this](const AwardResponse& reply) {
        update();
        if (errorCodeOf(reply) == ErrorCode::IO_ERROR)
            return showTextTip(getStr("noNetwork"));
        if (errorCodeOf(reply) != ErrorCode::SUCCESS)
            return close();
        playAwardAnimation(countAwards(recordsOf(reply.awarditems())),
                           child<Node>("Image_6").pointToWorld(AWARD_START),
                           [] { eventBus().dispatch(eventType::receive_strength_change); });
    };
    life.act(child("getStrength"), rpc::receiveStrengthRequest, plainRequest(), onReply);
}
