/*
 * Checks that the energy window names the hours of free energy by the player's own clock once the
 * task list has told how much of the servers' day is left, and that it does without hours until
 * then.
 */
#include "app/ui/strength/receiveStrengthUI.h"

#include "app/models/days/taskInfoHelper.h"
#include "app/network/rpcService.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"

namespace {

// The servers' midnight is eight in the morning for him, and their answer takes a moment.
TEST_F(WindowTest, FreeEnergyComesAtHoursOfThePlayersOwnClock) {
    const LocalTime now = clock->local();
    // Seconds until the next 08:00. At 10:30:00 this is 21 * 3600 + 30 * 60 = 77400; at 07:30:00
    // the remainder turns 24 hours into 0, which leaves 1800.
    const int untilEight = (31 - now.hour) % 24 * 3600 + (60 - now.minute) * 60 - now.second;
    rpcService().standIn = [&](const RpcService::Question& question) {
        if (auto* const tasks = dynamic_cast<clientToServerMsg::GetTaskListResponse*>(question.reply.get())) {
            tasks->set_resttime(untilEight + 3);
            question.answer();
        }
    };
    uiManager().pushUi<ReceiveStrengthUI>();
    seconds(1);
    const auto text = [&] { return inWindow<Label>("panel/text").text(); };
    EXPECT_EQ(text(), "Twice a day.");
    taskInfoHelper().sync();
    EXPECT_EQ(text(), "Every day from 02:00 to 06:00 and from 20:00 to 22:00.");
}

} // namespace
