#include "app/ui/game/enterInfiniteModeUI.h"

#include "app/attempt/gameArgs.h"

#include "app/attempt/runningLevel.h"
#include "app/config/infiniteModeConfig.h"
#include "app/config/itemConfig.h"
#include "app/language/languageConfig.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/playerInfo.h"
#include "app/models/days/dailyRoutine.h"
#include "app/network/rpcService.h"
#include "app/screens/uiManager.h"
#include "app/ui/infiniteMode/chooseHelperUI.h"
#include "app/ui/infiniteMode/voyageRanking.h"
#include "app/ui/levelEntrance.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/controls/listView.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"

#include <fmt/format.h>

#include <algorithm>

using namespace clientToServerMsg;

namespace {

constexpr Color READY{35, 225, 35}, NOT_YET{255, 255, 255};
// Seconds
constexpr double AWARD_LEAVES = 0.3, NEXT_AWARD = 1.1, POP = 0.25, BAND_STAYS = 1.5;

const std::vector<int>& dayAwards() {
    return infiniteModeConfig()->dayAward;
}

NodePtr makeAward(std::string_view codename, int count) {
    NodePtr award = engine().layouts.make("ui/infiniteMode/awardItem.csb");
    if (const ItemRow* const item = itemConfig().getByCodename(codename))
        part<Sprite>(*award, "icon").setPicture(item->icon);
    part<Label>(*award, "count").setText(fmt::format("x{}", count));
    return award;
}

// Puts the award into the middle of the holder, and removes what was there.
void putInto(Node& holder, const NodePtr& award) {
    holder.removeChildren();
    if (award)
        holder.add(award)->setPosition({holder.size().width / 2, holder.size().height / 2});
}

} // namespace

EnterInfiniteModeUI::EnterInfiniteModeUI(const Arguments& arguments)
    : args(arguments.args ? arguments.args : makeInfiniteArgs()) {}

void EnterInfiniteModeUI::onCreated() {
    EnterArgs& run = args->enterArgs;
    run.myScore = 0;
    run.myRankInFriends = EnterArgs().myRankInFriends;
    run.friendsChosen = std::make_shared<std::vector<Helper>>();
    run.infiniteModeConfig = infiniteModeConfig();
    askForRun();
    askForRankings();
    showTab(Tab::FRIENDS);
    showDayAward();
    showHelpers();
    child<Node>("nobody").run(appearWhenLate());
    countingDown = life.createTimer(0, [this](double) { countDown(); });
}

void EnterInfiniteModeUI::onAdded() {
    pairClickEvent(child("btnClose"), [this] { leave(); });
    pairClickEvent(child("btnStart"), [this] { start(); });
    pairClickEvent(child("btnRankFriends"), [this] { showTab(Tab::FRIENDS); });
    pairClickEvent(child("btnRankRegion"), [this] { showTab(Tab::REGION); });
    Node& daily = child<Node>("rewardDaily");
    pairClickEvent(part<Button>(daily, "button"), [this] { claimDayAward(); });
    pairClickEvent(part<Panel>(daily, "award"), [this] { claimDayAward(); });
    Node& weekly = child<Node>("rewardWeekly");
    pairClickEvent(part<Button>(weekly, "button"), [this] { showNextBand(true); });
    part<Panel>(weekly, "award").setTouchHandler([this](TouchPhase phase, const Touch&) {
        if (phase == TouchPhase::BEGAN)
            showNextBand(false);
        else if (phase != TouchPhase::MOVED)
            hideNextBand();
    });
    for (const NodePtr& place : child<Node>("help").children())
        pairClickEvent(part<Button>(*place, "back"), [this] {
            uiManager().pushUi<ChooseHelperUI>(
                {.helpers = helpers, .updateFriendsChosen = life.whileOpen([this] { showHelpers(); })});
        });

    if (dailyRoutine().isRoutineOpen("infiniteMode")) {
        dailyRoutine().completeRoutine("infiniteMode");
        eventBus().dispatch(eventType::infinite_mode_change);
    }
}

// ---- What the server knows ----

void EnterInfiniteModeUI::askForRun() {
    life.ask(rpc::infiniteModeRequest, plainRequest(), [this](const InfiniteModeResponse& reply) {
        if (errorCodeOf(reply) == ErrorCode::SUCCESS)
            takeRun(reply);
    });
}

void EnterInfiniteModeUI::takeRun(const InfiniteModeResponse& reply) {
    args->enterArgs.infiniteModeConfig = makeInfiniteModeConfig(
        {.limit = reply.limit(),
         .levelIds = {reply.levelids().begin(), reply.levelids().end()},
         .scores = {reply.scores().begin(), reply.scores().end()},
         .rewardLevelIds = {reply.rewardlevelids().begin(), reply.rewardlevelids().end()}});
    helpers->add(reply);
    dayAwardMax = std::clamp(reply.dayawardmax(), 0, static_cast<int>(dayAwards().size()));
    dayAwardGot = std::max(reply.dayawardgot(), 0);
    showDayAward();
    const double now = engine().clock->seconds();
    dailyEndTime = now + reply.dayresttime();
    weekEndTime = now + reply.weekresttime();
}

void EnterInfiniteModeUI::askForRankings() {
    life.ask(rpc::infiniteModeRankRequest, plainRequest(), [this](const InfiniteModeRankResponse& reply) {
        if (errorCodeOf(reply) != ErrorCode::SUCCESS)
            return;
        myScore = reply.myscore();
        myRankInRegion = std::max(reply.myrank(), 0);
        showRanking(child<ListView>("rankRegion"), readRanking(reply));
        showWeekAward();
        showTab(child("btnRankFriends").isEnabled() ? Tab::REGION : Tab::FRIENDS); // shows the new rank
    });
    const auto show = [this](const InfiniteModeRankResponse& reply) {
        myScore = reply.myscore();
        myRankInFriends = std::max(reply.myrank(), 0);
        showRanking(child<ListView>("rankFriends"), readRanking(reply));
        showTab(Tab::FRIENDS);
    };
    // The run is compared with this answer, which may come when the run has already begun.
    rpcService().ask(rpc::getFriendInfiniteModeRankRequest, plainRequest(),
                     [run = args, show = life.whileOpen(show)](const InfiniteModeRankResponse& reply) {
                         if (errorCodeOf(reply) != ErrorCode::SUCCESS)
                             return;
                         run->enterArgs.myScore = reply.myscore();
                         // An unranked player keeps the default, so that any rank will be an improvement.
                         if (reply.myrank() > 0)
                             run->enterArgs.myRankInFriends = reply.myrank();
                         show(reply);
                     });
}

// ---- Rankings ----

void EnterInfiniteModeUI::showTab(Tab tab) {
    const bool isFriends = tab == Tab::FRIENDS;
    child<Node>("rankFriends").setVisible(isFriends);
    child<Node>("rankRegion").setVisible(!isFriends);
    child<Node>("nobody").setVisible(
        child<ListView>(isFriends ? "rankFriends" : "rankRegion").items().empty());
    child("btnRankFriends").setEnabled(!isFriends);
    child("btnRankRegion").setEnabled(isFriends);

    Node& self = child<Node>("rankSelf");
    const int rank = isFriends ? myRankInFriends : myRankInRegion;
    const bool isRanked = rank > 0 && myScore > 0;
    part<Sprite>(self, "headImage").setPicture(headPicture(playerInfo().record.headImage));
    part(self, "tips").setVisible(!isRanked);
    part(self, "info").setVisible(isRanked);
    part<Label>(self, "info/rank").setText(languageConfig().getString("infinite_mode_tips_1", rank));
    part<Label>(self, "info/score").setText(std::to_string(myScore));
}

// ---- The day's award ----

void EnterInfiniteModeUI::showDayAward() {
    const int rows = static_cast<int>(dayAwards().size());
    const int next = dayAwardGot + 1;
    Node& daily = child<Node>("rewardDaily");
    const int shown = dayAwardGot > dayAwardMax ? 0 : next <= rows ? next : dayAwardMax;
    putInto(part(daily, "award"),
            shown > 0 ? makeAward("lvYeZi", dayAwards()[static_cast<size_t>(shown) - 1]) : nullptr);
    const bool isReady = dayAwardGot < dayAwardMax;
    enableDayAward(isReady);
    auto& tips = part<Label>(daily, "tips");
    tips.setText(isReady               ? languageConfig().getString("infinite_mode_tips_2", next)
                 : dayAwardGot == rows ? getStr("infinite_mode_tips_3")
                                       : languageConfig().getString("infinite_mode_tips_4", dayAwardMax + 1));
    tips.setTextColor(isReady || dayAwardGot == rows ? READY : NOT_YET);
}

void EnterInfiniteModeUI::enableDayAward(bool isEnabled) {
    Node& daily = child<Node>("rewardDaily");
    part<Button>(daily, "button").setEnabled(isEnabled);
    part<Panel>(daily, "award").setEnabled(isEnabled);
}

void EnterInfiniteModeUI::claimDayAward() {
    enableDayAward(false);
    Node& daily = child<Node>("rewardDaily");
    const auto onReply = [this, &holder = part(daily, "award")](const AwardResponse& reply) {
        if (errorCodeOf(reply) != ErrorCode::SUCCESS) {
            enableDayAward(dayAwardGot < dayAwardMax);
            return askForRun(); // the day may have ended, or an earlier answer got lost
        }
        ++dayAwardGot;
        counters.fly(countAwards(recordsOf(reply.awarditems())),
                     holder.pointToWorld({holder.size().width / 2, holder.size().height / 2}));
        life.delayCall(AWARD_LEAVES, [&holder] { holder.removeChildren(); });
        life.delayCall(NEXT_AWARD, [this] { showDayAward(); });
    };
    life.act(part<Button>(daily, "button"), rpc::infiniteModeAwardRequest, plainRequest(), onReply);
}

// ---- The week's award ----

void EnterInfiniteModeUI::showWeekAward() {
    const auto& bands = infiniteModeConfig()->weekAward;
    const bool isRanked = myRankInRegion > 0 && myScore > 0;
    const auto current = std::ranges::find_if(bands, [&](const InfiniteModeConfig::RankBand& band) {
        return isRanked && myRankInRegion >= band.fromRank && myRankInRegion <= band.toRank;
    });
    if (current != bands.end())
        putInto(part(child<Node>("rewardWeekly"), "award"), makeAward("jinYeZi", current->gold));

    Node& popup = child<Node>("nextWeeklyAward");
    const bool isFirst = bands.empty() || current == bands.begin();
    part(popup, "tips").setVisible(isFirst);
    part(popup, "text").setVisible(!isFirst);
    part(popup, "award").setVisible(!isFirst);
    if (isFirst)
        return;
    const auto next = std::prev(current); // a player outside of all bands sees the last one
    part<Label>(popup, "text")
        .setText(myScore > 0
                     ? languageConfig().getString("voyage_next_band", std::abs(myRankInRegion - next->toRank))
                     : getStr("infinite_mode_tips_5"));
    putInto(part(popup, "award"), makeAward("jinYeZi", next->gold));
}

void EnterInfiniteModeUI::showNextBand(bool hidesItself) {
    if (std::exchange(isNextBandShown, true))
        return;
    Node& popup = child<Node>("nextWeeklyAward");
    popup.stopActions();
    popup.setVisible(true);
    popup.setScale(0);
    if (hidesItself)
        hideNextBand();
    else
        popup.run(scaleTo(POP, 1));
}

void EnterInfiniteModeUI::hideNextBand() {
    if (!isNextBandShown)
        return;
    Node& popup = child<Node>("nextWeeklyAward");
    popup.stopActions();
    popup.run(sequence(scaleTo(POP, 1), delay(BAND_STAYS), call([this] { isNextBandShown = false; }),
                       scaleTo(POP, 0), hide()));
}

void EnterInfiniteModeUI::countDown() {
    const double now = engine().clock->seconds();
    for (const auto& [award, end] :
         {std::pair("rewardDaily", dailyEndTime), std::pair("rewardWeekly", weekEndTime)})
        part<Label>(child<Node>(award), "timelimit")
            .setText(getCountDownStr(static_cast<int>(std::max(end - now, 0.0))));
}

// ---- The run ----

void EnterInfiniteModeUI::showHelpers() {
    const std::vector<Helper> chosen = helpers->chosen();
    const auto& places = child<Node>("help").children();
    require(chosen.size() <= places.size(), getStr("infinite_mode_tips_7"));
    for (size_t i = 0; i < places.size(); ++i) {
        const bool isTaken = i < chosen.size();
        part(*places[i], "headImage").setVisible(isTaken);
        part(*places[i], "add").setVisible(!isTaken);
        if (isTaken)
            part<Sprite>(*places[i], "headImage").setPicture(headPicture(chosen[i].headImage));
    }
}

void EnterInfiniteModeUI::start() {
    if (counters.isFlying())
        return;
    if (const std::vector<Helper> chosen = helpers->chosen(); !chosen.empty()) {
        InfiniteModeInviteRequest invitation;
        for (const Helper& helper : chosen)
            invitation.add_accountids(helper.accountId);
        // The answer may come when the run has already begun.
        rpcService().act(rpc::infiniteModeInviteRequest, invitation,
                         [coming = args->enterArgs.friendsChosen,
                          invited = helpers](const InfiniteModeInviteResponse& reply) {
                             if (errorCodeOf(reply) != ErrorCode::SUCCESS)
                                 return;
                             for (const Helper& helper : invited->friendsCanHelp)
                                 if (std::ranges::count(reply.accountids(), helper.accountId) > 0)
                                     coming->push_back(helper);
                         });
    }
    rpcService().report(rpc::enterInfiniteMode, PlainRequest());
    close([run = args] { playLevel(run); });
}

void EnterInfiniteModeUI::leave() {
    if (counters.isFlying())
        return;
    close([ended = args] {
        if (RunningLevel* const level = runningLevel())
            level->exitGame(ended);
    });
}
