#include "tools/servers/voyages.h"

#include "app/network/rpcEnum.h"
#include "tools/servers/assets.h"
#include "tools/servers/items.h"
#include "tools/servers/orders.h"
#include "tools/servers/players.h"

#include <algorithm>
#include <ctime>
#include <functional>

using namespace clientToServerMsg;

namespace {

constexpr int DAY = 86400;  // seconds
constexpr int MONDAY = 3;   // the days from a Monday to the first day of the clock
constexpr int RANKED = 100; // players that a ranking tells of
constexpr int HELPERS = 5;
constexpr int ADDITIONS[HELPERS] = {10, 5, 15, 20, 5}; // percent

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

// The better one is, the further the next one is away.
int scoreOf(int place) {
    return 60'000 + (RANKED - place) * (RANKED - place) * 180;
}

void rank(const serverData::Account& account, int score, std::vector<RankedPlayer> players,
          InfiniteModeRankResponse& response) {
    if (score > 0)
        players.push_back({account.accountid(), account.nickname(), account.headimage(), score});
    std::ranges::stable_sort(players, std::greater(), &RankedPlayer::score);
    const auto self = std::ranges::find(players, account.accountid(), &RankedPlayer::accountId);
    response.set_myscore(score);
    response.set_myrank(self == players.end() ? 0 : static_cast<int>(self - players.begin()) + 1);
    players.resize(std::min<size_t>(players.size(), RANKED));
    tellRanking(players, response);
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

void tellVoyage(serverData::Account& account, const PlainRequest&, InfiniteModeResponse& response) {
    response.set_limit(wholeNumber(voyageTable("limit")));
    for (const SourceValue& group : voyageTable("levels").items)
        response.add_levelids(wholeNumber(group.items.front()));
    for (const SourceValue& score : voyageTable("scores").items)
        response.add_scores(wholeNumber(score));
    for (const SourceValue& rounds : voyageTable("rewardLevels").items)
        response.add_rewardlevelids(std::stoi(rounds.key));
    if (!account.social().empty())
        for (const auto& player : madeUpFriends(HELPERS)) {
            response.add_additions(ADDITIONS[response.accountids_size()]);
            response.add_accountids(player.accountid());
        }
    const serverData::Voyages& voyages = voyagesOf(account);
    response.set_dayawardmax(std::min(voyages.daymaps(), static_cast<int>(dayAwards().size())));
    response.set_dayawardgot(voyages.dayawards());
    const int64_t now = std::time(nullptr);
    response.set_dayresttime(static_cast<int>(DAY - now % DAY));
    response.set_weekresttime(static_cast<int>(7 * DAY - (now + MONDAY * DAY) % (7 * DAY)));
}

void rankEverybody(serverData::Account& account, const PlainRequest&, InfiniteModeRankResponse& response) {
    const auto made = madeUpPlayers();
    std::vector<RankedPlayer> players;
    for (int place = 1; place <= RANKED; ++place) {
        const auto& player = made[place * 7 % made.size()];
        players.push_back(
            {1000 + place, place % 9 == 0 ? "" : player.nickname(), player.headimage(), scoreOf(place)});
    }
    rank(account, voyagesOf(account).weekscore(), std::move(players), response);
}

void rankFriendsAtSea(serverData::Account& account, const PlainRequest&, InfiniteModeRankResponse& response) {
    constexpr int STEP = 3; // they stand anywhere among everybody
    std::vector<RankedPlayer> players;
    if (!account.social().empty())
        for (const auto& player : madeUpFriends())
            players.push_back({player.accountid(), player.nickname(), player.headimage(),
                               scoreOf(STEP * static_cast<int>(players.size() + 2))});
    rank(account, voyagesOf(account).weekscore(), std::move(players), response);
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

void invite(serverData::Account& account, const InfiniteModeInviteRequest& request,
            InfiniteModeInviteResponse& response) {
    if (!account.social().empty())
        for (const auto& player : madeUpFriends(HELPERS))
            if (std::ranges::count(request.accountids(), player.accountid()) > 0)
                response.add_accountids(player.accountid());
}

void takeVoyage(serverData::Account& account, const InfiniteModeWin& report) {
    serverData::Voyages& voyages = voyagesOf(account);
    voyages.set_daymaps(std::max(voyages.daymaps(), report.level()));
    voyages.set_weekscore(std::max(voyages.weekscore(), report.score()));
}
