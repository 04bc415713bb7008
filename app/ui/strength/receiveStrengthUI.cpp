/*
 * Tells the player at what local times free energy is given and lets them claim it. A timer asks
 * for the state again, and two events lead back to one redraw, which sets the hours, the button
 * and its text from shared helpers. A claim goes to the servers, and its reply redraws the window
 * before it either reports a network error, closes, or plays the award. Closing announces itself
 * on the event bus.
 */
#include "app/ui/strength/receiveStrengthUI.h"

#include "app/language/languageConfig.h"
#include "app/models/account/messageRecords.h"
#include "app/models/days/dailyRoutine.h"
#include "app/models/days/receiveStrengthHelper.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/network/rpcService.h"
#include "app/screens/utils.h"
#include "app/ui/award/awardAnimation.h"
#include "app/utils/commonUtil.h"
#include "engine/engine.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

using namespace clientToServerMsg;

namespace {

constexpr double REFRESH = 5;         // seconds
constexpr Vec2 AWARD_START{250, 150}; // in the picture
constexpr Color USABLE{255, 255, 255}, UNUSABLE{220, 220, 220}, OUTLINE{138, 138, 138};

// The servers give energy by their own clock. The text says what the player's clock shows then.
std::string hoursText() {
    // Without a known end of the day there is nothing to reckon from, so a general text stands in
    // until the task list arrives and the window redraws.
    const auto dayEnd = taskInfoStatistics().dayEnd();
    if (!dayEnd)
        return getStr("free_strength_soon");
    // Time zones differ by quarter hours. What is left over is the time that the servers' answer took.
    constexpr int64_t QUARTER = 900, DAY = 86400;
    // Rounds to the nearest quarter hour and goes back one day to its start. For example, a day
    // end of 900003 becomes 900453 / 900 = 1000, times 900 = 900000, and the day began at 813600.
    const int64_t midnight = (*dayEnd + QUARTER / 2) / QUARTER * QUARTER - DAY;
    const auto clockAt = [midnight](int second) {
        const LocalTime time = engine().clock->local(midnight + second);
        return fmt::format("{:02}:{:02}", time.hour, time.minute);
    };
    const auto hoursOf = [&](std::string_view routine) {
        const RoutineRow& row = dailyRoutine().rowOf(routine);
        return std::pair(clockAt(row.startTime), clockAt(row.endTime));
    };
    std::array hours{hoursOf("daytimeStrength"), hoursOf("eveningStrength")};
    // In the player's time zone the evening hours may come before the daytime ones. Both parts of
    // a time have two digits, so sorting the texts sorts the times.
    std::ranges::sort(hours);
    const auto& [first, second] = hours;
    return languageConfig().getString("free_strength_text", first.first, first.second, second.first,
                                      second.second);
}

} // namespace

void ReceiveStrengthUI::onCreated() {
    pairClickEvent(child("close"), [this] { close(); });
    pairClickEvent(child("getStrength"), [this] { claim(); });
    update();
    refreshing = life.createTimer(REFRESH, [](double) { receiveStrengthHelper().sync(); });
    life.on(eventType::receive_strength_change, [this] { update(); });
    life.on(eventType::tasklist_response_handle, [this] { update(); }); // tells when the servers' day ends
}

void ReceiveStrengthUI::onRemoved() {
    eventBus().dispatch(eventType::receive_strength_close_handle);
}

void ReceiveStrengthUI::update() {
    part<Label>(view(), "panel/text").setText(hoursText());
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
        // Redraws whatever the reply says. After a network error the window stays open so that the
        // player can try again, while another error closes it.
        update();
        if (errorCodeOf(reply) == ErrorCode::IO_ERROR)
            return showTextTip(getStr("noNetwork"));
        if (errorCodeOf(reply) != ErrorCode::SUCCESS)
            return close();
        // The event is sent when the animation ends. Its handler captures nothing, so it doesn't
        // depend on this window.
        playAwardAnimation(countAwards(recordsOf(reply.awarditems())),
                           child<Node>("Image_6").pointToWorld(AWARD_START),
                           [] { eventBus().dispatch(eventType::receive_strength_change); });
    };
    life.act(child("getStrength"), rpc::receiveStrengthRequest, plainRequest(), onReply);
}
