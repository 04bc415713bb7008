#include "app/ui/star/getStarAwardUI.h"

#include "app/models/levels/starAwardHelper.h"
#include "app/network/rpcService.h"
#include "app/utils/commonUtil.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"

using namespace clientToServerMsg;
using testing::ElementsAre;

namespace {

class StarAwardTest : public WindowTest {
protected:
    StarAwardTest() {
        setTable("starAwardConfig.json", R"([{"starNum": 30, "award": {"muChui": 1}},
                                             {"starNum": 75, "award": {"jia5Bu": 1}},
                                             {"starNum": 120, "award": {"zhongTi": 2}},
                                             {"starNum": 170, "award": {"jiaoHuan": 1}},
                                             {"starNum": 220, "award": {"jinYeZi": 35}},
                                             {"starNum": 1380, "award": {"jia5Bu": 2}}])");
        rpcService().standIn = [this](const RpcService::Question& question) {
            if (auto* const reply = dynamic_cast<SynchronizeResponse*>(question.reply.get())) {
                // Repeats the last milestone the player already has, so that a sync does not bring
                // a different one.
                reply->set_laststarawardnum(levelInfo().getLastStarAwardNum());
                ++syncs;
            }
            if (const auto* const claim = dynamic_cast<StarAwardRequest*>(question.request.get())) {
                claimed.push_back(claim->starnum());
                // Each claim needs a sync of its own: at the third claim, exactly three syncs must
                // have come in. A refused claim counts too.
                EXPECT_EQ(syncs, std::ssize(claimed)) << "the servers must know all stars first";
                dynamic_cast<AwardResponse&>(*question.reply).set_errorcode(static_cast<int>(answer));
            }
            question.answer();
        };
    }
    // Sets up three stars per level, so 10 levels give 30 stars, and opens the window with the
    // given milestone as the last one claimed.
    void open(int threeStarLevels, int lastClaimed) {
        openScene();
        for (int level = 1; level <= threeStarLevels; ++level)
            levelInfo().win(level, 3, 1000);
        levelInfo().setStarAwardNum(lastClaimed);
        uiManager().pushUi<GetStarAwardUI>();
        seconds(1);
    }
    // Waits half a second before the tap, so that presses in a row don't follow too closely. The
    // frames after the tap let the window start its writes, and those after finish let the sync
    // and the claim go out.
    void press() {
        seconds(0.5);
        tap(inWindow("panel/ok"));
        frames(2);
        machine.files.finish(machine.files.writable); // the servers are told what the disk holds
        frames(2);
    }
    std::string text(const std::string& label) { return inWindow<Label>("panel/" + label).text(); }

    ErrorCode answer = ErrorCode::SUCCESS;
    std::vector<int> claimed;
    int syncs = 0;
};

TEST_F(StarAwardTest, TheFirstMilestoneThatWasNotClaimedIsNext) {
    // The next milestone is the first above the last claimed one, not the highest one reached: 60
    // levels give 180 stars, enough for 170, but after 75 it is 120 that comes next. An empty
    // missing text stands for a milestone that can be claimed.
    const struct {
        int levels, claimed;
        bool canClaim;
        const char* progress;
        const char* missing;
    } cases[] = {{0, 0, false, "0/30", "30"},
                 {10, 0, true, "30/30", ""},
                 {10, 30, false, "30/75", "45"},
                 {60, 75, true, "180/120", ""},
                 {420, 1380, false, "1260/1380", "120"}}; // the last award stays
    for (const auto& [levels, lastClaimed, canClaim, progress, missing] : cases) {
        SCOPED_TRACE(progress);
        open(levels, lastClaimed);
        const std::string left = missing;
        EXPECT_EQ(canGetAward(), canClaim);
        EXPECT_EQ(text("bar/text"), progress);
        EXPECT_EQ(inWindow("panel/remainStar").isVisible(), !left.empty());
        EXPECT_EQ(inWindow("panel/getTip").isVisible(), left.empty());
        EXPECT_EQ(text("ok/text"), getStr(left.empty() ? "get_star_award_tips_2" : "get_star_award_tips_1"));
        if (!left.empty())
            EXPECT_EQ(text("remainStar/count"), left);
    }
}

TEST_F(StarAwardTest, EachTapClaimsOneMilestone) {
    open(60, 75);
    answer = ErrorCode::CAN_NOT_RECEIVE;
    press();
    // A refusal leaves the milestone in place, so the next press claims 120 again. That is why 120
    // appears twice among the claims.
    EXPECT_EQ(text("bar/text"), "180/120") << "refused";
    answer = ErrorCode::SUCCESS;
    for (int milestone = 0; milestone < 2; ++milestone)
        press();
    EXPECT_THAT(claimed, ElementsAre(120, 120, 170));
    // 180 stars were enough for 120 and 170 but not for 220, so the same button now leads to the
    // window for more stars.
    EXPECT_EQ(text("bar/text"), "180/220");
    seconds(0.5);
    tap(inWindow("panel/ok"));
    seconds(1);
    EXPECT_EQ(uiManager().getTopUI().moduleName, "app.ui.star.getMoreStarUI") << "the stars run out";
}

} // namespace
