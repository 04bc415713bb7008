/*
 * Keeps the week of sign-in rewards as the server describes it, and marks days as they are
 * claimed. The handlers registered in the constructor do the work: one replaces the whole week,
 * the other books the goods of a claim and marks its day. Days count from 1 to 7, while the lists
 * behind them start at 0.
 */
#include "app/models/days/signInHelper.h"

#include "app/config/signinConfig2.h"
#include "app/event/eventBus.h"
#include "app/models/account/messageRecords.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/network/rpcService.h"
#include "base/log.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <algorithm>

using namespace clientToServerMsg;

namespace {

::AwardItem awardOf(const commonMessage::AwardItem& award) {
    return {.itemId = award.itemid(), .count = award.count()};
}

// Empty when the reply doesn't describe a full week.
std::optional<SigninInfo> weekOf(const GetSigninInfo2Response& reply) {
    constexpr int DAYS = SigninInfo::DAYS;
    // The sizes must be checked first, since the loop below reads both lists by index.
    if (reply.showitems_size() != DAYS || reply.receivestatus_size() != DAYS || reply.todayindex() < 1 ||
        reply.todayindex() > DAYS)
        return {};
    // The server sends the seconds that remain. Adding them to the clock gives a fixed moment: 600
    // left at 1000 makes 1600.
    SigninInfo week{.todayIndex = reply.todayindex(),
                    .resetTime = engine().clock->seconds() + reply.resttime()};
    for (int day = 0; day < DAYS; ++day)
        week.days[static_cast<size_t>(day)] = {awardOf(reply.showitems(day)),
                                               reply.receivestatus(day) !=
                                                   static_cast<int>(SigninReceiveStatus::NOT_RECEIVED)};
    if (reply.fullshowitem_size() > 0)
        week.fullShowItem = awardOf(reply.fullshowitem(0));
    return week;
}

} // namespace

SignInHelper::SignInHelper() {
    rpcService().registerModelHandler(rpc::getSigninInfo2Requeset,
                                      [this](const PlainRequest&, const GetSigninInfo2Response& reply) {
                                          auto week = weekOf(reply);
                                          // An incomplete answer leaves the former week in place.
                                          if (!week)
                                              return logLine("The sign-in has no week of seven days");
                                          rpcService().setDayEnd(week->resetTime);
                                          // The week must be in place before the events, since
                                          // `canSignInToday` and listeners may read it.
                                          info = std::move(week);
                                          eventBus().dispatch(eventType::sign_in_change);
                                          if (canSignInToday())
                                              eventBus().dispatch(eventType::can_sign_in_today_handle);
                                      });
    rpcService().registerModelHandler(
        rpc::getSigninAward2Request,
        [this](const GetSigninAward2Request& request, const GetSigninAward2Response& reply) {
            // A copy, as the reply is constant. The goods for a full week are booked together with
            // the day's own under one order.
            auto awards = reply.awarditems();
            awards.MergeFrom(reply.fullawards());
            const bool isNew = receiveOrder(reply.orderid(), recordsOf(awards));
            // The day is marked even when the order isn't new; only the statistics below must not
            // count it twice.
            signIn(request.index());
            if (!isNew)
                return;
            taskInfoStatistics().setTotalSignStatistics();
            if (info && request.index() < info->todayIndex) // a missed day costs gold
                taskInfoStatistics().setGoldLeafStatistics(signinConfig2().goldCost);
        },
        [this] { sync(); });
}

int SigninInfo::receivedDays() const {
    return static_cast<int>(std::ranges::count(days, true, &Day::isReceived));
}

// Today comes first, then the earliest missed day. If today is 4 and days 1 and 4 are received,
// the result is 2; 0 means nothing is left.
int SigninInfo::claimableDay() const {
    if (!day(todayIndex).isReceived)
        return todayIndex;
    for (int index = 1; index < todayIndex; ++index)
        if (!day(index).isReceived)
            return index;
    return 0;
}

void SignInHelper::sync() {
    // The reply is taken in by the handler from the constructor, so nothing remains to be done
    // here.
    rpcService().ask(rpc::getSigninInfo2Requeset, plainRequest(), [](const GetSigninInfo2Response&) {});
}

void SignInHelper::signIn(int index) {
    // Without a week, or with an index outside it, there is no day to mark.
    if (!info || index < 1 || index > SigninInfo::DAYS)
        return;
    info->days[static_cast<size_t>(index) - 1].isReceived = true;
    eventBus().dispatch(eventType::sign_in_change);
}

int SignInHelper::getRestTime() const {
    // Never negative: once the reset time has passed, it stays at 0 until a new week arrives.
    return info ? static_cast<int>(std::max<int64_t>(info->resetTime - engine().clock->seconds(), 0)) : 0;
}
