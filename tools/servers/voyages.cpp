/*
 * Keeps each account's voyage results for the current day and week, and ranks and rewards them.
 * There is no timer: voyagesOf() compares the stored day and week with today's and clears what is
 * outdated, so code that needs current results has to go through it first. takeVoyage() raises the
 * results, giveVoyageAward() hands out the daily awards one by one, and the weekly prize is mailed
 * when the first access in a new week finds the old score.
 */
#include "tools/servers/voyages.h"

#include "app/messages/rpcEnum.h"
#include "tools/servers/assets.h"
#include "tools/servers/items.h"
#include "tools/servers/orders.h"

#include <algorithm>
#include <ctime>

using namespace clientToServerMsg;

namespace {

// The file is parsed at the first call and then kept, so the returned references stay valid. The
// key has to be in the table, as the search result is used directly.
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

// 0 without a score.
int rankOf(int score, const std::vector<RankedPlayer>& players) {
    // Only strictly better scores count, so equal players share a rank: 50, 40, 40 gives 1, 2, 2.
    // It also means that the player himself may be in the list.
    const auto better =
        std::ranges::count_if(players, [&](const RankedPlayer& player) { return player.score > score; });
    return score > 0 ? static_cast<int>(better) + 1 : 0;
}

void tell(int score, std::vector<RankedPlayer> players, InfiniteModeRankResponse& response) {
    response.set_myscore(score);
    // The rank has to be taken before the list is moved away in the next line.
    response.set_myrank(rankOf(score, players));
    tellRanking(std::move(players), response);
}

std::vector<RankedPlayer> everybody(const serverData::Account& account) {
    // The week's score is read as it is stored. rankEverybody() therefore calls voyagesOf() first,
    // while sendWeekAward() wants the score from before the reset.
    std::vector<RankedPlayer> players{
        {account.accountid(), account.nickname(), account.headimage(), account.voyages().weekscore()}};
    for (const auto& player : madeUpPlayers())
        players.push_back({player.accountid(), player.nickname(), player.headimage(), voyageScoreOf(player)});
    return players;
}

// Nothing comes without a score, or for a rank below those of the table.
void sendWeekAward(serverData::Account& account) {
    const int rank = rankOf(account.voyages().weekscore(), everybody(account));
    // A band holds its first rank, its last rank and the number of gold leaves. With {2, 5, 30},
    // rank 3 gets 30. The first band that fits ends the search.
    for (const SourceValue& band : voyageTable("weekAward").items) {
        if (rank < wholeNumber(band.items[0]) || rank > wholeNumber(band.items[1]))
            continue;
        GetMailResponse::Mail& mail = *addMail(account, MailType::GM, std::time(nullptr)).mutable_mail();
        mail.set_content("Your prize for last week's voyages!\n无尽奖励");
        mail.add_showitems()->set_itemid(itemIdOf("jinYeZi"));
        mail.mutable_showitems(0)->set_count(wholeNumber(band.items[2]));
        return;
    }
}

} // namespace

serverData::Voyages& voyagesOf(serverData::Account& account, const Day& today) {
    serverData::Voyages& voyages = *account.mutable_voyages();
    if (voyages.day() != today.number) {
        voyages.set_day(today.number);
        voyages.set_daymaps(0);
        voyages.set_dayawards(0);
    }
    if (voyages.week() != today.week) {
        // Has to come before the reset below, since the prize depends on the old score. Setting
        // the new week then keeps the prize from being sent twice.
        sendWeekAward(account);
        voyages.set_week(today.week);
        voyages.set_weekscore(0);
    }
    return voyages;
}

void tellVoyage(serverData::Account& account, const Day& today, Friends& friends,
                InfiniteModeResponse& response) {
    response.set_limit(wholeNumber(voyageTable("limit")));
    // Each week brings the next map of every group. All players sail the same ones, since the ranking
    // compares their best voyages of the week.
    const auto week = static_cast<size_t>(today.week);
    // The week number runs through the group in a circle: with 4 maps, week 10 takes index 2 and
    // week 12 starts again at index 0. A group needs at least one map.
    for (const SourceValue& group : voyageTable("levels").items)
        response.add_levelids(wholeNumber(group.items[week % group.items.size()]));
    for (const SourceValue& score : voyageTable("scores").items)
        response.add_scores(wholeNumber(score));
    // Here the numbers are the keys of the entries, hence the conversion from text.
    for (const SourceValue& rounds : voyageTable("rewardLevels").items)
        response.add_rewardlevelids(std::stoi(rounds.key));
    friends.tellHelpers(account, response);
    const serverData::Voyages& voyages = voyagesOf(account, today);
    // A player can finish more maps than there are awards: 12 maps with 10 awards tell 10.
    response.set_dayawardmax(std::min(voyages.daymaps(), static_cast<int>(dayAwards().size())));
    response.set_dayawardgot(voyages.dayawards());
    response.set_dayresttime(today.restTime);
    response.set_weekresttime(today.weekRestTime);
}

void rankEverybody(serverData::Account& account, const Day& today, InfiniteModeRankResponse& response) {
    const int score = voyagesOf(account, today).weekscore();
    tell(score, everybody(account), response);
}

void rankFriendsAtSea(serverData::Account& account, const Day& today, Friends& friends,
                      InfiniteModeRankResponse& response) {
    // Going through voyagesOf() matters here: an account that still holds the score of an earlier
    // week is reset first and doesn't rank with it.
    const auto ownScoreOf = [&](serverData::Account& player) { return voyagesOf(player, today).weekscore(); };
    tell(ownScoreOf(account), friends.rank(account, voyageScoreOf, ownScoreOf), response);
}

void giveVoyageAward(serverData::Account& account, const Day& today, AwardResponse& response) {
    serverData::Voyages& voyages = voyagesOf(account, today);
    const int next = voyages.dayawards();
    // The number of awards taken is also the index of the next one. After 3 maps and 1 award,
    // index 1 is given; after the third award, the request is refused until another map is
    // finished.
    if (next >= voyages.daymaps() || next >= std::ssize(dayAwards()))
        return response.set_errorcode(static_cast<int>(ErrorCode::NOT_AVAILABLE));
    voyages.set_dayawards(next + 1);
    addGoods(*response.mutable_awarditems(), itemIdOf("lvYeZi"),
             wholeNumber(dayAwards()[static_cast<size_t>(next)]));
    // The order is made from the goods in the response, so they have to be added before.
    response.set_orderid(addOrder(account, response.awarditems()));
}

void takeVoyage(serverData::Account& account, const Day& today, const InfiniteModeWin& report) {
    serverData::Voyages& voyages = voyagesOf(account, today);
    // Keeps the best run instead of a sum: runs of 3 and 5 maps make 5. So a report that arrives
    // twice on the same day changes nothing.
    voyages.set_daymaps(std::max(voyages.daymaps(), report.level()));
    voyages.set_weekscore(std::max(voyages.weekscore(), report.score()));
}
