/*
 * Keeps friendships, mails and gifts of energy, and answers the requests about them. There are two
 * kinds of players: made-up ones, whose id is their place in society() plus one, and real ones
 * with an account; find() describes both in the same form. The functions that list friends or
 * mails call settle() first, which fills the account of the prepared social player once. Most
 * exchanges between players run through mail: add() and ask() send one with send(), and
 * takeAnswers() carries out what the receiver agrees to, turns gifts into goods and removes the
 * mail. Friend values grow with invitations and gifts, and decide how much a helper adds to an
 * infinite run.
 */
#include "tools/servers/friends.h"

#include "tools/servers/assets.h"
#include "tools/servers/cities.h"
#include "tools/servers/orders.h"

#include <algorithm>
#include <ctime>
#include <span>

using namespace clientToServerMsg;

namespace {

// ---- The rules ----

struct Rules {
    // Limits what add() and an accepted request can reach. The friends from settle() aren't
    // checked against it.
    int maxFriendCount = 0;
    size_t recommendFriendCount = 0;
    int maxRecvStrengthCount = 0; // in one day
    std::string recvStrengthItemId;
    // Friends who help each other get a higher value, and then add more to the score of an infinite run.
    int friendValueOfInfiniteModeInvite = 0, friendValueOfGiveStrength = 0;
    int infiniteModeInviteInterval = 0;                    // seconds
    // Must not be empty and must rise by the first number, since tellHelpers() searches it and
    // uses the last pair for all higher values.
    std::vector<std::pair<int, int>> infiniteModeAddition; // pairs of the highest value and the percentage
};

const Rules& rules() {
    static const Rules READ = readRules("friendConfig.json", [](Properties& table) {
        table.ignoreRest();
        Rules rules{table.whole("maxFriendCount", 0),
                    static_cast<size_t>(table.whole("recommendFriendCount", 0)),
                    table.whole("maxRecvStrengthCount", 0),
                    table.text("recvStrengthItemId"),
                    table.whole("friendValueOfInfiniteModeInvite", 0),
                    table.whole("friendValueOfGiveStrength", 0),
                    table.whole("infiniteModeInviteInterval", 0),
                    {}};
        for (const SourceValue& value : table.list("infiniteModeAddition")) {
            Properties band(value, table.faults);
            band.ignoreRest();
            rules.infiniteModeAddition.emplace_back(band.whole("to", 0), band.whole("addition", 0));
        }
        return rules;
    });
    return READ;
}

constexpr int FREE_STRENGTH = 10;
constexpr int ANSWER_TIME = 5; // seconds until a made-up player answers
// Requests to become friends come from the numbers after the first friends, up to 118. With at
// least 119 made-up players, they come from players who aren't friends yet.
constexpr size_t FIRST_FRIENDS = 60, FIRST_MAILS = 60;
constexpr size_t MOST_HELPERS = 20;
constexpr int HOUR = 3600;

const std::vector<FriendInfo>& society() {
    static const std::vector<FriendInfo> PLAYERS = madeUpPlayers();
    return PLAYERS;
}

// Everybody once, for numbers from 0 on. Neighbours in the list have come equally far, so they are mixed.
const FriendInfo& somebody(size_t number) {
    // With 100 players, the numbers 0, 1 and 2 give the places 0, 77 and 54. Nobody comes twice
    // only while the size of the list is divisible by neither 7 nor 11. Larger numbers start again
    // from the beginning.
    return society()[number * 77 % society().size()];
}

// The ids from 1 to the size of the list belong to made-up players, so real accounts need ids
// outside this range.
bool isMadeUp(int64_t accountId) {
    return accountId >= 1 && accountId <= std::ssize(society());
}

// The common base class has no setter for the error, so the field is found by its name. Each
// response passed here must have an int32 field called errorCode.
void refuse(google::protobuf::Message& response, ErrorCode code) {
    response.GetReflection()->SetInt32(&response, response.GetDescriptor()->FindFieldByName("errorCode"),
                                       static_cast<int>(code));
}

// Either stars or a score show that a level was passed. The map has no order, so the highest one
// is searched.
int maxPassedLevelOf(const serverData::Account& account) {
    int highest = 0;
    for (const auto& [levelId, level] : account.levels())
        if (levelId < 10'000 && (level.star() > 0 || level.score() > 0)) // hidden levels don't count
            highest = std::max(highest, levelId);
    return highest;
}

// What others may see of a real player. Whether the friendship goes both ways depends on who asks,
// so find() fills that in.
FriendInfo describe(const serverData::Account& account) {
    FriendInfo info;
    info.set_accountid(account.accountid());
    info.set_nickname(account.nickname());
    // An account without a picture has 0 here, and is shown with picture 1.
    info.set_headimage(std::max(account.headimage(), 1));
    info.set_maxpassedlevelid(maxPassedLevelOf(account));
    for (const auto& [levelId, level] : account.levels())
        info.set_totalstar(info.totalstar() + level.star());
    // cityNow() works out the progress anew from the stages, so the stored number isn't needed.
    for (const auto& [cityId, city] : account.cities())
        info.set_totalcityprogress(info.totalcityprogress() + cityNow(cityId, city).cityprogress());
    info.set_lastlogintime(account.lastlogintime());
    return info;
}

// A number for each part of the day in which energy is free; 0 for all other times.
int freeHoursOf(const serverData::Account& account, int day) {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    ::localtime_r(&now, &local);
    constexpr int BEGINNINGS[] = {0, 12, 14, 18, 22};
    // Counts the beginnings up to this hour: 13 o'clock gives 2 and 20 o'clock gives 4, the two
    // open parts. The result is between 1 and 5.
    const auto part = std::ranges::upper_bound(BEGINNINGS, local.tm_hour) - BEGINNINGS;
    // The prepared social player can see everything at any time.
    const bool isOpen = part == 2 || part == 4 || !account.social().empty();
    // No two parts of any days share a number: part 5 of day 100 is 505, and part 1 of day 101 is
    // 506. Comparing it with the stored number is thus enough to know whether this part was
    // claimed.
    return isOpen ? day * 5 + static_cast<int>(part) : 0;
}

} // namespace

// ---- Who there is ----

// Gives the prepared social player many friends and mails.
void Friends::settle(Account& account) {
    // The flag is stored with the account, so friends removed and mails answered later don't come
    // back.
    if (account.issettled() || account.social().empty())
        return;
    account.set_issettled(true);
    const int64_t now = std::time(nullptr);
    for (size_t number = 0; number < FIRST_FRIENDS; ++number) {
        // The value 1 is a time long past, so find() needn't wait for an answer from these
        // friends. The friend values are spread from 0 to 508 but fixed for each id: 30 gives 900
        // % 509 = 391.
        const int64_t accountId = somebody(number).accountid();
        (*account.mutable_friends())[accountId] = 1;
        (*account.mutable_friendvalues())[accountId] = static_cast<int>(accountId * accountId % 509);
    }
    // The types take turns, so there are 15 mails of each.
    constexpr MailType TYPES[] = {MailType::GIVE_STRENGTH, MailType::ASK_FOR_STRENGTH, MailType::ADD_FRIEND,
                                  MailType::GM};
    const std::pair<const char*, int> awards[] = {{"lvYeZi", 500}, {"muChui", 1}, {"zhongTi", 1}};
    for (size_t number = 0; number < FIRST_MAILS; ++number) {
        const MailType type = TYPES[number % 4];
        const FriendInfo& sender = somebody(type == MailType::ADD_FRIEND ? FIRST_FRIENDS + number : number);
        // One mail for each hour, the oldest first: number 0 is 60 hours old, and number 59 one
        // hour. forgetOldMail() relies on this order.
        auto& mail = *send(account, type, sender, now - static_cast<int64_t>(FIRST_MAILS - number) * HOUR)
                          .mutable_mail();
        if (type != MailType::GM)
            continue;
        // send() has entered a player, but these mails don't come from one.
        mail.clear_playerinfo();
        mail.set_content("Thank you for playing! 谢谢你一路同行！");
        if (number == 3)
            mail.set_content("Hello!");
        // Makes one very long mail, for how the phone shows it. The size counts bytes, not
        // characters.
        while (number == 7 && mail.content().size() < 2000)
            mail.set_content(mail.content() + " The chick has found a new song, and sings it all day.");
        if (number % 16 == 15)
            continue; // some mails bring nothing
        // Number 3 brings the first award, 7 the second, 11 the third, and 19 the second again.
        // Number 15 has been skipped.
        const auto& [item, count] = awards[number / 4 % std::size(awards)];
        mail.add_showitems()->set_itemid(itemIdOf(item));
        mail.mutable_showitems(0)->set_count(count);
    }
}

// Describes a player as this account sees him. The result is empty when the id belongs to nobody.
std::optional<FriendInfo> Friends::find(const Account& account, int64_t accountId) {
    const auto since = account.friends().find(accountId);
    const bool isFriend = since != account.friends().end();
    if (isMadeUp(accountId)) {
        // A copy, because the list is shared by all accounts.
        FriendInfo info = society()[static_cast<size_t>(accountId) - 1];
        // A new made-up friend seems to take 5 seconds to answer. After that, the list decides
        // whether he returns the friendship at all.
        const bool hasAnswered = isFriend && std::time(nullptr) >= since->second + ANSWER_TIME;
        info.set_istwowayfriend(hasAnswered && info.istwowayfriend());
        return info;
    }
    const Account* const other = accounts.find(accountId);
    if (!other)
        return std::nullopt;
    FriendInfo info = describe(*other);
    // Each side keeps its own list, and both must contain the other.
    info.set_istwowayfriend(isFriend && other->friends().contains(account.accountid()));
    return info;
}

void Friends::tellFriends(Account& account, GetFriendInfoResponse& response) {
    settle(account);
    // Friends whose account no longer exists are left out.
    for (const auto& [accountId, since] : account.friends())
        if (const auto player = find(account, accountId))
            *response.add_info() = *player;
}

// Recommends other players each time, if there are enough.
void Friends::recommend(Account& account, RecommendFriendResponse& response) {
    settle(account);
    std::vector<FriendInfo> others;
    for (const Account& other : accounts.all.accounts())
        if (other.accountid() != account.accountid() && !account.friends().contains(other.accountid()))
            others.push_back(describe(other));
    for (size_t i = 0; i < society().size(); ++i) {
        const FriendInfo& player = somebody(i);
        if (!account.friends().contains(player.accountid()))
            others.push_back(player);
    }
    const size_t real = others.size() - std::min(others.size(), society().size());
    const std::span rest = std::span(others).subspan(std::min<size_t>(real, 2));
    // The time moves the start of the list by 7 places each second, so other players come to the
    // front. An empty rest must be skipped, since the remainder by 0 is undefined.
    if (!rest.empty())
        std::ranges::rotate(rest, rest.begin() + std::time(nullptr) * 7 % std::ssize(rest));
    for (size_t i = 0; i < std::min(others.size(), rules().recommendFriendCount); ++i)
        *response.add_players() = others[i];
}

void Friends::add(Account& account, const AddFriendRequest& request, AddFriendResponse& response) {
    settle(account);
    // An error for one id doesn't stop the others. The last error stays only if nobody was added.
    for (const int64_t accountId : request.accountids()) {
        if (accountId == account.accountid() || !find(account, accountId))
            refuse(response, ErrorCode::FRIEND_NOT_EXIST);
        else if (account.friends().contains(accountId))
            refuse(response, ErrorCode::FRIEND_ALREADY_FRIEND);
        else if (std::ssize(account.friends()) >= rules().maxFriendCount)
            refuse(response, ErrorCode::FRIEND_EXCEED_LIMIT);
        else {
            (*account.mutable_friends())[accountId] = std::time(nullptr);
            *response.add_info() = *find(account, accountId);
            // Made-up players have no account to send a mail to; find() lets them answer by the
            // time stored above.
            Account* const other = accounts.find(accountId);
            const auto isOwnRequest = [&](const serverData::Mail& mail) {
                return mail.sender() == account.accountid() &&
                       mail.mail().type() == static_cast<int>(MailType::ADD_FRIEND);
            };
            // Nothing is sent when the other one has already added this player, or still has his
            // request. Removing and adding a friend again thus doesn't pile up mails.
            if (other && !other->friends().contains(account.accountid()) &&
                std::ranges::none_of(other->mails(), isOwnRequest))
                send(*other, MailType::ADD_FRIEND, describe(account), std::time(nullptr));
        }
    }
    if (response.info_size() > 0)
        refuse(response, ErrorCode::SUCCESS); // without an error, some have become friends
}

// Ends the friendship on this side only. The friend value and the time of the last invitation
// stay, so adding the friend again doesn't shorten the wait for the next invitation.
void Friends::remove(Account& account, const RemoveFriendRequest& request) {
    for (const int64_t accountId : request.accountids())
        account.mutable_friends()->erase(accountId);
}

// A made-up player has no stored cities, so they are derived from his level. Those of a real one
// are brought up to the present by cityNow(), since a stage may have ended in the meantime.
void Friends::tellCities(const GetFriendCityInfoRequest& request, GetFriendCityInfoResponse& response) {
    if (isMadeUp(request.accountid())) {
        const FriendInfo& player = society()[static_cast<size_t>(request.accountid()) - 1];
        *response.mutable_cities() = madeUpCities(player.maxpassedlevelid());
        return;
    }
    const Account* const other = accounts.find(request.accountid());
    if (!other)
        return refuse(response, ErrorCode::FRIEND_NOT_EXIST);
    for (const auto& [cityId, city] : other->cities()) {
        GetFriendCityInfoResponse::City& told = *response.add_cities();
        told.set_cityid(cityId);
        *told.mutable_builds() = cityNow(cityId, city).builds();
    }
}

// ---- Together ----

std::vector<RankedPlayer> Friends::rank(Account& account,
                                        const std::function<int(const FriendInfo&)>& scoreOf,
                                        const std::function<int(Account&)>& ownScoreOf) {
    settle(account);
    // The player himself comes first, and the friends follow unsorted. Scores of made-up players
    // come from their description, those of real ones from their accounts.
    std::vector<RankedPlayer> players{
        {account.accountid(), account.nickname(), account.headimage(), ownScoreOf(account)}};
    // The account of a real friend can be used without a check, since find() has just found it.
    for (const auto& [accountId, since] : account.friends())
        if (const auto player = find(account, accountId))
            players.push_back(
                {accountId, player->nickname(), player->headimage(),
                 isMadeUp(accountId) ? scoreOf(*player) : ownScoreOf(*accounts.find(accountId))});
    return players;
}

// A friend can help if the friendship goes both ways and the last invitation is long enough ago.
// Without an entry, he was never invited.
bool Friends::canHelp(const Account& account, int64_t accountId) {
    const auto player = find(account, accountId);
    const auto invited = account.invitations().find(accountId);
    return player && player->istwowayfriend() &&
           (invited == account.invitations().end() ||
            std::time(nullptr) >= invited->second + rules().infiniteModeInviteInterval);
}

void Friends::tellHelpers(Account& account, InfiniteModeResponse& response) {
    settle(account);
    std::vector<std::pair<int, int64_t>> helpers; // with the friend's value first, for sorting
    for (const auto& [accountId, since] : account.friends())
        if (canHelp(account, accountId)) {
            const auto value = account.friendvalues().find(accountId);
            helpers.emplace_back(value == account.friendvalues().end() ? 0 : value->second, accountId);
        }
    // Must come before the cut below, so that the friends with the highest values remain. Equal
    // values are ordered by id.
    std::ranges::sort(helpers, std::greater());
    helpers.resize(std::min(helpers.size(), MOST_HELPERS));
    for (const auto& [value, accountId] : helpers) {
        const auto& bands = rules().infiniteModeAddition;
        // The first band whose highest value isn't below this one. With the pairs (10, 5) and (50,
        // 10), a value of 10 adds 5 percent, and 11 adds 10. So does 60, which lies beyond the
        // last band.
        const auto band = std::ranges::lower_bound(bands, value, {}, &std::pair<int, int>::first);
        response.add_accountids(accountId);
        response.add_additions(band == bands.end() ? bands.back().second : band->second);
    }
}

void Friends::invite(Account& account, const InfiniteModeInviteRequest& request,
                     InfiniteModeInviteResponse& response) {
    for (const int64_t accountId : request.accountids()) {
        // Checked again, since the phone's list may be out of date. The time stored below also
        // makes a repeated id fail here, as long as the interval isn't 0. The response names only
        // those who were invited.
        if (!canHelp(account, accountId))
            continue;
        (*account.mutable_invitations())[accountId] = std::time(nullptr);
        growCloser(account, accountId, rules().friendValueOfInfiniteModeInvite);
        response.add_accountids(accountId);
    }
}

// Both accounts keep their own copy of the value, so both must grow. A missing entry starts from
// 0.
void Friends::growCloser(Account& account, int64_t accountId, int value) {
    (*account.mutable_friendvalues())[accountId] += value;
    if (Account* const other = accounts.find(accountId))
        (*other->mutable_friendvalues())[account.accountid()] += value;
}

// ---- Mail ----

namespace {

// Friends go on asking and giving while a player is away, and no phone can answer thousands of mails. Each
// kind has its own limit, so that requests never push out gifts.
void forgetOldMail(serverData::Account& account) {
    // send() makes room before it adds a mail, so there can be 201 of a kind until the next call.
    constexpr int64_t MOST_OF_A_KIND = 200;
    auto& mails = *account.mutable_mails();
    for (const MailType type : {MailType::GIVE_STRENGTH, MailType::ASK_FOR_STRENGTH}) {
        const auto isOfType = [type](const serverData::Mail& mail) {
            return mail.mail().type() == static_cast<int>(type);
        };
        int64_t surplus = std::ranges::count_if(mails, isOfType) - MOST_OF_A_KIND;
        if (surplus <= 0)
            continue;
        // New mails are added at the end, so the first ones are the oldest. With 203 gifts, the
        // surplus is 3 and the first three go. The type must be tested first, or mails of other
        // kinds would use up the surplus.
        const auto isOld = [&](const serverData::Mail& mail) { return isOfType(mail) && surplus-- > 0; };
        mails.erase(std::remove_if(mails.begin(), mails.end(), isOld), mails.end());
    }
}

} // namespace

// The count only goes up, even when mails are removed, so no id is used twice in an account.
serverData::Mail& addMail(serverData::Account& receiver, MailType type, int64_t time) {
    receiver.set_mailcount(receiver.mailcount() + 1);
    serverData::Mail& added = *receiver.add_mails();
    added.mutable_mail()->set_mailid(receiver.mailcount());
    added.mutable_mail()->set_type(static_cast<int>(type));
    added.mutable_mail()->set_time(time);
    return added;
}

// The sender's name, picture and progress are copied, and the mail goes on showing them as they
// were when it was sent.
serverData::Mail& Friends::send(Account& receiver, MailType type, const FriendInfo& sender, int64_t time) {
    forgetOldMail(receiver);
    serverData::Mail& sent = addMail(receiver, type, time);
    sent.set_sender(sender.accountid());
    GetMailResponse::Mail& mail = *sent.mutable_mail();
    mail.mutable_playerinfo()->set_nickname(sender.nickname());
    mail.mutable_playerinfo()->set_headimage(sender.headimage());
    mail.mutable_playerinfo()->set_maxpassedlevelid(sender.maxpassedlevelid());
    mail.mutable_playerinfo()->set_totalstar(sender.totalstar());
    return sent;
}

void Friends::tellMail(Account& account, GetMailResponse& response) {
    settle(account);
    forgetOldMail(account); // older servers kept all
    // A mail can be dated in the future: the answer of a made-up player stays hidden until its
    // time has come.
    for (const serverData::Mail& mail : account.mails())
        if (mail.mail().time() <= std::time(nullptr))
            *response.add_mail() = mail.mail();
}

void Friends::takeAnswers(Account& account, int day, const ProcMailRequest& request,
                          ProcMailResponse& response) {
    const bool isAgreed = request.result() == static_cast<int>(MailClientOptCode::AGREE);
    Goods goods;
    DeliverItemNotify::Deed deed = {};
    for (const int64_t mailId : request.mailids()) {
        auto& mails = *account.mutable_mails();
        const auto mail = std::ranges::find(
            mails, mailId, [](const serverData::Mail& each) { return each.mail().mailid(); });
        // A mail that can't be answered now stays in the account and isn't named in the response.
        // An id that comes twice is no longer found the second time.
        if (mail == mails.end() || !answer(account, day, *mail, isAgreed, goods))
            continue;
        response.add_mailids(mailId);
        // Must be read before the mail is erased. One gift is enough to give the whole order this
        // deed.
        if (mail->mail().type() == static_cast<int>(MailType::GIVE_STRENGTH))
            deed = DeliverItemNotify::FRIENDS_STRENGTH;
        mails.erase(mail);
    }
    // All goods go into one order. Without goods, as after a refusal, there is none.
    if (goods.empty())
        return;
    *response.mutable_awarditems() = goods;
    response.set_orderid(addOrder(account, goods, deed));
}

// Answers one mail. Returns false when that isn't possible today; then the mail stays.
bool Friends::answer(Account& account, int day, const serverData::Mail& mail, bool isAgreed, Goods& goods) {
    // A refusal has no effect but the removal of the mail.
    if (!isAgreed)
        return true;
    switch (static_cast<MailType>(mail.mail().type())) {
    case MailType::GM:
        for (const commonMessage::AwardItem& item : mail.mail().showitems())
            addGoods(goods, item.itemid(), item.count());
        return true;
    case MailType::ADD_FRIEND:
        // With a full list the request stays, and can be accepted once there is room. Otherwise
        // the sender becomes a friend with a time long past, so a made-up one needs no time to
        // answer.
        if (std::ssize(account.friends()) >= rules().maxFriendCount)
            return false;
        (*account.mutable_friends())[mail.sender()] = 1;
        return true;
    case MailType::ASK_FOR_STRENGTH:
        // The energy isn't given here: the asker gets a mail and claims it under his own daily
        // limit. For a made-up asker, only the friend value grows.
        if (Account* const other = accounts.find(mail.sender()))
            send(*other, MailType::GIVE_STRENGTH, describe(account), std::time(nullptr));
        growCloser(account, mail.sender(), rules().friendValueOfGiveStrength);
        return true;
    case MailType::GIVE_STRENGTH:
        // The count belongs to the stored day, so it starts anew with the first gift of another
        // day.
        if (account.giftday() != day)
            account.set_giftcount(0);
        account.set_giftday(day);
        // With a limit of 3, the fourth gift of a day stays in the mailbox and can be claimed the
        // next day.
        if (account.giftcount() >= rules().maxRecvStrengthCount)
            return false;
        account.set_giftcount(account.giftcount() + 1);
        addGoods(goods, itemIdOf(rules().recvStrengthItemId), 1);
        return true;
    }
    return false;
}

// ---- Energy ----

// Each friend can be asked once a day.
bool Friends::mayAsk(const Account& account, int64_t accountId, int day) {
    const auto asked = account.askedforstrength().find(accountId);
    const auto player = find(account, accountId);
    // Only the last day is stored for each friend, so a new day allows a new question without any
    // clearing.
    return player && player->istwowayfriend() &&
           (asked == account.askedforstrength().end() || asked->second != day);
}

void Friends::tellWhomToAsk(Account& account, int day, GetFriendListForStrengthResponse& response) {
    settle(account);
    for (const auto& [accountId, since] : account.friends())
        if (mayAsk(account, accountId, day))
            response.add_accountids(accountId);
}

void Friends::ask(Account& account, int day, const AskFriendForStrengthRequest& request) {
    for (const int64_t accountId : request.accountids()) {
        // The day is stored below before anything is sent, so an id that comes twice in a request
        // is asked once.
        if (!mayAsk(account, accountId, day))
            continue;
        (*account.mutable_askedforstrength())[accountId] = day;
        const int64_t now = std::time(nullptr);
        // A made-up player can't answer a mail, so his gift is sent at once with a later time, and
        // tellMail() holds it back until then.
        if (isMadeUp(accountId))
            send(account, MailType::GIVE_STRENGTH, society()[static_cast<size_t>(accountId) - 1],
                 now + ANSWER_TIME);
        else if (Account* const other = accounts.find(accountId))
            send(*other, MailType::ASK_FOR_STRENGTH, describe(account), now);
    }
}

void Friends::tellFreeStrength(const Account& account, int day, ReceiveStrengthInfoResponse& response) {
    const int hours = freeHoursOf(account, day);
    response.set_isvalidtime(hours != 0);
    // The number changes with each part of the day, so an earlier claim doesn't count for the
    // present one.
    response.set_isreceived(hours != 0 && account.freestrength() == hours);
}

void Friends::giveFreeStrength(Account& account, int day, AwardResponse& response) {
    const int hours = freeHoursOf(account, day);
    // Number 0 means that energy isn't free now; the same number means that this part was already
    // claimed.
    if (hours == 0 || account.freestrength() == hours)
        return refuse(response, hours == 0 ? ErrorCode::CAN_NOT_RECEIVE : ErrorCode::ALREADY_RECEIVED);
    account.set_freestrength(hours);
    Goods goods;
    addGoods(goods, itemIdOf("tiLi"), FREE_STRENGTH);
    // The list was empty before, so the energy is its first entry.
    goods.Mutable(0)->set_isunlimited(true);
    *response.mutable_awarditems() = goods;
    response.set_orderid(addOrder(account, goods, DeliverItemNotify::FREE_STRENGTH));
}
