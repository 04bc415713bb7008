#include "tools/servers/voyages.h"

#include "app/messages/rpcEnum.h"
#include "tools/servers/assets.h"
#include "tools/servers/items.h"
#include "tools/servers/orders.h"

#include <algorithm>
#include <ctime>

using namespace clientToServerMsg;

namespace {

constexpr int DAY = 86400; // seconds
constexpr int MONDAY = 3;  // days from a Monday to January 1, 1970

const SourceValue& voyageTable(std::string_view key) {
    static Faults faults("infiniteModeConfig.json");
    static const SourceValue TABLE = parseSource(readAsset("config/infiniteModeConfig.json"), faults);
    return *std::ranges::find(TABLE.items, key, &SourceValue::key);
}

int wholeNumber(const SourceValue& value) {
    return static_cast<int>(value.number);
}

const std::vector<SourceValue>& dayAwards() {
    return voyageTable("dayAward").items;
}

void tell(serverData::Account& account, std::vector<RankedPlayer> players,
          InfiniteModeRankResponse& response) {
    const int score = voyagesOf(account).weekscore();
    const auto better =
        std::ranges::count_if(players, [&](const RankedPlayer& player) { return player.score > score; });
    response.set_myscore(score);
    response.set_myrank(score > 0 ? static_cast<int>(better) + 1 : 0);
    tellRanking(std::move(players), response);
}

} // namespace

serverData::Voyages& voyagesOf(serverData::Account& account) {
    serverData::Voyages& voyages = *account.mutable_voyages();
    const int day = static_cast<int>(std::time(nullptr) / DAY), week = (day + MONDAY) / 7;
    if (voyages.day() != day) {
        voyages.set_day(day);
        voyages.set_daymaps(0);
        voyages.set_dayawards(0);
    }
    if (voyages.week() != week) {
        voyages.set_week(week);
        voyages.set_weekscore(0);
    }
    return voyages;
}

void tellVoyage(serverData::Account& account, Friends& friends, InfiniteModeResponse& response) {
    response.set_limit(wholeNumber(voyageTable("limit")));
    for (const SourceValue& group : voyageTable("levels").items)
        response.add_levelids(wholeNumber(group.items.front()));
    for (const SourceValue& score : voyageTable("scores").items)
        response.add_scores(wholeNumber(score));
    for (const SourceValue& rounds : voyageTable("rewardLevels").items)
        response.add_rewardlevelids(std::stoi(rounds.key));
    friends.tellHelpers(account, response);
    const serverData::Voyages& voyages = voyagesOf(account);
    response.set_dayawardmax(std::min(voyages.daymaps(), static_cast<int>(dayAwards().size())));
    response.set_dayawardgot(voyages.dayawards());
    const int64_t now = std::time(nullptr);
    response.set_dayresttime(static_cast<int>(DAY - now % DAY));
    response.set_weekresttime(static_cast<int>(7 * DAY - (now + MONDAY * DAY) % (7 * DAY)));
}

void rankEverybody(serverData::Account& account, InfiniteModeRankResponse& response) {
    std::vector<RankedPlayer> players{
        {account.accountid(), account.nickname(), account.headimage(), voyagesOf(account).weekscore()}};
    for (const auto& player : madeUpPlayers())
        players.push_back({player.accountid(), player.nickname(), player.headimage(), voyageScoreOf(player)});
    tell(account, std::move(players), response);
}

void rankFriendsAtSea(serverData::Account& account, Friends& friends, InfiniteModeRankResponse& response) {
    const auto ownScoreOf = [](serverData::Account& player) { return voyagesOf(player).weekscore(); };
    tell(account, friends.rank(account, voyageScoreOf, ownScoreOf), response);
}

void giveVoyageAward(serverData::Account& account, const PlainRequest&, AwardResponse& response) {
    serverData::Voyages& voyages = voyagesOf(account);
    const int next = voyages.dayawards();
    if (next >= voyages.daymaps() || next >= std::ssize(dayAwards()))
        return response.set_errorcode(static_cast<int>(ErrorCode::NOT_AVAILABLE));
    voyages.set_dayawards(next + 1);
    addGoods(*response.mutable_awarditems(), itemIdOf("lvYeZi"),
             wholeNumber(dayAwards()[static_cast<size_t>(next)]));
    response.set_orderid(addOrder(account, response.awarditems()));
}

void takeVoyage(serverData::Account& account, const InfiniteModeWin& report) {
    serverData::Voyages& voyages = voyagesOf(account);
    voyages.set_daymaps(std::max(voyages.daymaps(), report.level()));
    voyages.set_weekscore(std::max(voyages.weekscore(), report.score()));
}
