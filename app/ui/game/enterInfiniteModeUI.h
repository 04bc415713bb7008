// The harbour, from which infinite runs start: the chosen helpers, the rankings, and the awards of the day
// and the week.
//
// Each part is filled in by an answer of the server. Without a server, the player can still start a run, with
// the game's own configuration.
#pragma once

#include "app/attempt/gameArgs.h"
#include "app/screens/uiBase.h"
#include "app/ui/award/awardCounters.h"
#include "app/ui/infiniteMode/voyageHelpers.h"
#include "app/ui/ranking.h"

class ListView;

namespace clientToServerMsg {
class InfiniteModeResponse;
}

class EnterInfiniteModeUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.game.enterInfiniteModeUI";
    static constexpr auto assetName = "ui/infiniteMode/infiniteMode_main.csb";
    static constexpr Transition transition = Transition::CLIPS;
    struct Arguments {
        GameArgsPtr args; // the record of the run that has just ended; without it, a new record is made
    };

    explicit EnterInfiniteModeUI(const Arguments& arguments);
    void onCreated() override;
    void onAdded() override;

private:
    // ---- What the server knows ----
    void askForRun();
    void takeRun(const clientToServerMsg::InfiniteModeResponse& reply);
    void askForRankings();

    // ---- Rankings ----
    enum class Tab { FRIENDS, REGION };
    void showTab(Tab tab);

    // ---- Awards ----
    void showDayAward();
    void enableDayAward(bool isEnabled);
    void claimDayAward();
    void showWeekAward();
    void showNextBand(bool hidesItself);
    void hideNextBand();
    void countDown();

    void showHelpers();
    void start();
    void leave();

    const GameArgsPtr args; // shared with the run that starts here
    const VoyageHelpersPtr helpers = std::make_shared<VoyageHelpers>();

    int myScore = 0;
    int myRankInFriends = 0, myRankInRegion = 0; // 0 means unranked

    int dayAwardMax = 0, dayAwardGot = 0;
    double dailyEndTime = 0, weekEndTime = 0; // in seconds since the epoch; 0 until the server has answered
    Timer countingDown;
    bool isNextBandShown = false;
    AwardCounters counters{life};
};
