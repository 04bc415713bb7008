#include "app/ui/friend/addByNumber.h"

#include "app/network/rpcService.h"
#include "app/ui/friend/addUI.h"
#include "engine/controls/textField.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"

using clientToServerMsg::AddFriendRequest;

namespace {

TEST_F(WindowTest, AFriendIsAddedByAPastedNumber) {
    std::vector<int64_t> asked;
    rpcService().standIn = [&](const RpcService::Question& question) {
        if (const auto* const request = dynamic_cast<const AddFriendRequest*>(question.request.get()))
            asked.push_back(request->accountids(0));
        if (question.reply)
            question.answer();
    };
    uiManager().pushUi<AddUI>();
    seconds(1);
    tap(inWindow("panel/tittle_seek"));
    for (const char* typed : {"1001", "1002 ", " \u200E1003\n", "Mia", "10 04", ""}) {
        inWindow<TextField>("panel/childBox_seek/seekForId/textField").setText(typed);
        tap(inWindow("panel/childBox_seek/seekBtn"));
        seconds(0.5);
    }
    EXPECT_THAT(asked, testing::ElementsAre(1001, 1002, 1003));
}

} // namespace
