/*
 * Runs three listeners on one loop: a login port, a game port and a web port for reports and
 * payment notices. A login hands out a one-time code, the game port trades that code for an
 * admission kept with the connection, and later messages there act on the admitted account.
 * Requests are looked up by id in a table of handlers that is filled once at the start; the
 * accounts are saved before the reply goes out. Replies pass through one function that can spoil,
 * delay or drop them according to a table of faults, so that a client can be tried against a
 * misbehaving server.
 */
#include "tools/servers/gameServers.h"

#include "app/messages/rpcEnum.h"
#include "app/network/rpcDefine.h"
#include "engine/network/wire.h"
#include "messages/client2server.pb.h"
#include "tools/servers/cities.h"
#include "tools/servers/daily.h"
#include "tools/servers/limits.h"
#include "tools/servers/players.h"
#include "tools/servers/synchronize.h"
#include "tools/servers/voyages.h"

#include <fmt/format.h>

#include <algorithm>
#include <random>

using namespace clientToServerMsg;

namespace {

// Sent by reply for Fault::UNKNOWN, in place of the request's id plus one.
constexpr uint32_t UNKNOWN_MESSAGE = 9999;

// Draws 32 hexadecimal digits, each from its own random number. The result is a key in authCodes,
// so a repeated code would replace the admission of another login.
std::string makeAuthCode() {
    std::random_device device;
    std::string code;
    for (int i = 0; i < 32; ++i)
        code += "0123456789abcdef"[device() % 16];
    return code;
}

// Replaces every number in a reply by an impossible one.
void spoil(google::protobuf::Message& message) {
    const auto& reflection = *message.GetReflection();
    const auto& type = *message.GetDescriptor();
    for (int i = 0; i < type.field_count(); ++i) {
        const auto* const field = type.field(i);
        // The error code keeps its value, so a reply that reports success still does so while its
        // numbers are wrong.
        if (field->name() == "errorCode")
            continue;
        // Entries of a list are messages of their own, so each is spoiled by the same rules.
        if (field->is_repeated() && field->message_type())
            for (int place = 0; place < reflection.FieldSize(message, field); ++place)
                spoil(*reflection.MutableRepeatedMessage(&message, field, place));
        // The setters below are for single fields; protobuf treats their use on a repeated field
        // as a fatal error.
        if (field->is_repeated())
            continue;
        if (field->cpp_type() == google::protobuf::FieldDescriptor::CPPTYPE_INT32)
            reflection.SetInt32(&message, field, -7);
        if (field->cpp_type() == google::protobuf::FieldDescriptor::CPPTYPE_INT64)
            reflection.SetInt64(&message, field, -7);
    }
}

} // namespace

// What the game server knows about a connection.
struct GameServers::Visitor {
    // Keeps the start of a message whose rest has not arrived yet, so it must live as long as the
    // connection.
    WireReader reader;
    // Stays at its default until a game login succeeds. After that it names the account that the
    // connection's messages act on.
    Admission admission;
};

// accounts is built from the member settings, because usedSettings has already been moved from.
// This needs settings to be declared before accounts in the class.
GameServers::GameServers(Settings usedSettings)
    : settings(std::move(usedSettings)),
      accounts(settings.accounts) {
    // The table must be full before a port opens, since takeMessage closes the connection on a
    // request that it can't find there.
    defineMethods();
    // Port 0 lets the system choose a free port. The number goes into ports.game, which takeLogin
    // tells the phone, so this comes before the login port opens.
    ports.game = loop.listen(
        [this](Peer& peer, std::string_view bytes) { receive(peer, bytes, &GameServers::takeMessage); }, 0,
        settings.certificate);
    ports.web = loop.listen([this](Peer& peer, std::string_view bytes) { takeWebRequest(peer, bytes); },
                            settings.webPort);
    ports.login = loop.listen(
        [this](Peer& peer, std::string_view bytes) { receive(peer, bytes, &GameServers::takeLogin); },
        settings.loginPort, settings.certificate);
}

// Works inside the loop, where the handlers read the faults. An empty method name sets the fault
// for all names without an entry of their own. The lambda refers to the arguments, so run must
// finish it before it returns.
void GameServers::setFault(Fault fault, const std::string& method) {
    loop.run([&] { faults[method] = fault; });
}

void GameServers::visit(const std::function<void(Accounts&)>& work) {
    loop.run([&] { work(accounts); });
}

// Moves the accounts that have a social entry on to the calendar's today, then saves once for all
// of them.
void GameServers::liveThroughDays() {
    loop.run([&] {
        // The leading :: below is needed: inside this method the plain name would find the method
        // itself, not the function that takes an account and a day.
        for (serverData::Account& account : *accounts.all.mutable_accounts())
            if (!account.social().empty())
                ::liveThroughDays(account, calendar.today());
        accounts.save();
    });
}

// An entry under the name itself beats the general one under the empty name. With SILENT under ""
// and NONE under "login", a login is answered normally and everything else gets SILENT.
Fault GameServers::faultOf(std::string_view name) const {
    const auto own = faults.find(name);
    const auto found = own != faults.end() ? own : faults.find("");
    return found == faults.end() ? Fault::NONE : found->second;
}

void GameServers::hear(std::string_view name, const std::string& content) const {
    if (settings.hear)
        settings.hear(name, content);
}

// ---- The rules ----

template <typename Definition, typename Answer>
void GameServers::define(const Definition& definition, Answer answer) {
    // This lambda is called at once and exists only to deduce the Request and Response types from
    // the definition.
    [&]<typename Request, typename Response>(const RpcMethod<Request, Response>&) {
        // The stored request only serves as a pattern from which takeMessage makes new ones, while
        // the stored response is filled again for each call. A second definition with the same id
        // would replace the first.
        methods[definition.requestMsgId] = {
            std::string(definition.name), std::make_unique<Request>(), std::make_unique<Response>(),
            [answer](serverData::Account& account, const Message& request, Message& response) {
                // The casts are unchecked. They hold because takeMessage takes both messages from
                // the same table entry as this function.
                answer(account, static_cast<const Request&>(request), static_cast<Response&>(response));
            }};
    }(definition);
}

void GameServers::defineMethods() {
    define(rpc::synchronizeRequest, synchronize);
    define(rpc::synchronizeLevelRequest, synchronizeLevels);
    define(rpc::synchronizeCityInfoRequest, synchronizeCities);
    define(rpc::getCityRewardRequest, giveCityReward);
    define(rpc::getCityLevelOneRewardRequest, giveLevelOneReward);
    define(rpc::reduceBuildCdRequest, speedUpBuilding);
    // An empty handler still matters: the request is found in the table and gets an empty response
    // instead of a closed connection.
    define(rpc::logSynchronize, [](auto&, auto&, auto&) {});
    define(rpc::ping, [](auto&, auto&, auto&) {});
    // The handlers ask the calendar at each call, not once here, so servers that run past the
    // change of day go on with the new one.
    define(rpc::infiniteModeRequest, [this](auto& account, auto&, auto& response) {
        tellVoyage(account, calendar.today(), friends, response);
    });
    define(rpc::infiniteModeRankRequest, [this](auto& account, auto&, auto& response) {
        rankEverybody(account, calendar.today(), response);
    });
    define(rpc::getFriendInfiniteModeRankRequest, [this](auto& account, auto&, auto& response) {
        rankFriendsAtSea(account, calendar.today(), friends, response);
    });
    define(rpc::infiniteModeAwardRequest, [this](auto& account, auto&, auto& response) {
        giveVoyageAward(account, calendar.today(), response);
    });
    define(rpc::infiniteModeInviteRequest, [this](auto& account, auto& request, auto& response) {
        friends.invite(account, request, response);
    });
    define(rpc::getStoreInfo, [this](const serverData::Account& account, auto&,
                                     GetStoreInfoResponse& response) { store.tell(account, response); });
    define(rpc::buyItem, [this](serverData::Account& account, const BuyItemRequest& request,
                                BuyItemResponse& response) { store.sell(account, request, response); });
    define(rpc::getPushGiftRequest,
           [this](serverData::Account& account, const GetPushGiftRequest& request,
                  GetPushGiftResponse& response) { gifts.offer(account, request, response); });
    define(rpc::getNewbieGiftInfoRequest, tellNewbieGifts);
    define(rpc::getNewbieGiftRequest, giveNewbieGift);
    define(rpc::day2ActiviityInfoRequest, tellSecondDay);
    define(rpc::day2ActivityAwardRequest, giveSecondDay);
    define(rpc::getPushGiftSellRequest, tellSales);
    define(rpc::getUpdatePrize, giveUpdateGift);
    define(rpc::getSigninInfo2Requeset,
           [this](auto& account, auto&, auto& response) { tellSignin(account, calendar.today(), response); });
    define(rpc::getSigninAward2Request, [this](auto& account, auto& request, auto& response) {
        giveSigninAward(account, calendar.today(), request, response);
    });
    define(rpc::getTaskListRequest,
           [this](auto& account, auto&, auto& response) { tellTasks(account, calendar.today(), response); });
    define(rpc::getTaskRewardRequest, [this](auto& account, auto& request, auto& response) {
        giveTaskReward(account, calendar.today(), request, response);
    });
    define(rpc::starAwardRequest, giveStarAward);
    defineFriends();
}

void GameServers::defineFriends() {
    // The handlers below copy this helper, because they stay in the table long after this function
    // has returned and a reference would dangle.
    const auto today = [this] { return calendar.today().number; };
    define(rpc::getFriendInfo,
           [this](auto& account, auto&, auto& response) { friends.tellFriends(account, response); });
    define(rpc::recommendFriendRequest,
           [this](auto& account, auto&, auto& response) { friends.recommend(account, response); });
    define(rpc::addFriendRequest,
           [this](auto& account, auto& request, auto& response) { friends.add(account, request, response); });
    define(rpc::removeFriendRequest,
           [this](auto& account, auto& request, auto&) { friends.remove(account, request); });
    define(rpc::getFriendCityInfoRequest,
           [this](auto&, auto& request, auto& response) { friends.tellCities(request, response); });
    define(rpc::getFriendLevelRank, [this](auto& account, auto& request, auto& response) {
        const int levelId = request.levelid();
        // Made-up players have no saved levels, so their score is worked out from the player's
        // data and the level number.
        const auto scoreOf = [=](const FriendInfo& player) { return levelScoreOf(player, levelId); };
        const auto ownScoreOf = [=](const serverData::Account& player) {
            const auto level = player.levels().find(levelId);
            // A level without an entry counts as a score of 0, so the player still appears in the
            // ranking.
            return level == player.levels().end() ? 0 : level->second.score();
        };
        tellRanking(friends.rank(account, scoreOf, ownScoreOf), response);
    });
    define(rpc::getMailRequest, [this](auto& account, auto&, auto& response) {
        // Has to come before tellMail, or the prize would be missing from this reply. Only the
        // side effect is wanted, not the result.
        voyagesOf(account, calendar.today()); // may send the prize for last week
        friends.tellMail(account, response);
    });
    define(rpc::procMailRequest, [=, this](auto& account, auto& request, auto& response) {
        friends.takeAnswers(account, today(), request, response);
    });
    define(rpc::getFriendListForStrengthRequesst, [=, this](auto& account, auto&, auto& response) {
        friends.tellWhomToAsk(account, today(), response);
    });
    define(rpc::askFriendForStrengthRequest,
           [=, this](auto& account, auto& request, auto&) { friends.ask(account, today(), request); });
    // No this is captured here: both functions of Friends are static, and today carries its own.
    define(rpc::receiveStrengthInfoRequest, [=](auto& account, auto&, auto& response) {
        Friends::tellFreeStrength(account, today(), response);
    });
    define(rpc::receiveStrengthRequest, [=](auto& account, auto&, auto& response) {
        Friends::giveFreeStrength(account, today(), response);
    });
}

// ---- The servers ----

void GameServers::receive(Peer& peer, std::string_view bytes,
                          void (GameServers::*take)(Peer&, const WireMessage&)) {
    // The first bytes create the visitor. Connections to the web port never come through here, so
    // they have none.
    if (!peer.memory)
        peer.memory = std::make_shared<Visitor>();
    WireReader& reader = static_cast<Visitor*>(peer.memory.get())->reader;
    reader.add(bytes);
    // One piece of bytes can complete several messages or none; an unfinished one waits in the
    // reader.
    while (const auto message = reader.next())
        (this->*take)(peer, *message);
    // Checked after the loop, so messages that were complete before the broken bytes are still
    // handled, and their replies go out before the connection closes.
    if (reader.isBroken())
        peer.closeWhenSent();
}

void GameServers::takeLogin(Peer& peer, const WireMessage& message) {
    LoginRequest request;
    // The id is compared first, so content of another type is never parsed as a login.
    if (message.id != loginMsgId::loginRequest || !request.ParseFromString(message.content) ||
        request.deviceid().empty())
        return peer.closeWhenSent();
    hear("login", message.content);
    const auto [account, isNewSocialId] =
        accounts.logIn(request.deviceid(), request.fbid(), request.issynced());
    LoginResponse response;
    response.set_accountid(account.accountid());
    response.set_isnewfbid(isNewSocialId);
    // The loopback address: the client must run on the same machine as these servers, or have the
    // port forwarded to it.
    response.set_ip("127.0.0.1");
    response.set_port(ports.game);
    response.set_authcode(makeAuthCode());
    // Stored before the reply leaves, so the code is already valid when the phone uses it on the
    // game port. Each login adds its own code, so an earlier one stays usable.
    authCodes[response.authcode()] = {account.accountid(), isNewSocialId};
    reply(peer, message, "login", response);
}

void GameServers::takeMessage(Peer& peer, const WireMessage& message) {
    Visitor& visitor = *static_cast<Visitor*>(peer.memory.get());
    if (message.id == loginMsgId::gameServerLoginRequest) {
        GameServerLoginRequest request;
        GameServerLoginResponse response;
        hear("gameServerLogin", message.content);
        // Extracting removes the code, so it works for one attempt only, even if the account
        // number then turns out not to match. An unreadable request gives an empty node, which is
        // refused like an unknown code.
        const auto code = request.ParseFromString(message.content) ? authCodes.extract(request.authcode())
                                                                   : decltype(authCodes)::node_type();
        if (!code.empty() && code.mapped().accountId == request.accountid()) {
            visitor.admission = code.mapped();
            peer.isKnown = true;
        } else
            response.set_errorcode(static_cast<int>(ErrorCode::LOGIN_REFUSED));
        reply(peer, message, "gameServerLogin", response);
        // Waiting orders follow the login reply. The lookup uses the visitor's admission, which a
        // refused login leaves as it was.
        if (serverData::Account* const account = accounts.find(visitor.admission.accountId)) {
            if (visitor.admission.isBinding)
                account->clear_device(); // the phone has heard of it, so its next guest is somebody else
            deliver(peer, *account);
        }
        return;
    }
    // Everything except the game login needs an admitted account; without one the connection ends
    // here.
    serverData::Account* const account = accounts.find(visitor.admission.accountId);
    if (!account)
        return peer.closeWhenSent();
    const auto name = std::ranges::find(rpc::all(), message.id, &RpcName::requestMsgId);
    hear(name == rpc::all().end() ? "?" : name->name, message.content);
    if (message.request == 0) { // a report, which gets no reply
        // A report never reaches reply, so CUT is the one fault that works on it. The connection
        // closes before the report is taken, and its content is lost.
        if (name != rpc::all().end() && faultOf(name->name) == Fault::CUT)
            return peer.closeWhenSent();
        takeReport(*account, message);
        accounts.save();
        return;
    }
    const auto method = methods.find(message.id);
    if (method == methods.end())
        return peer.closeWhenSent();
    // A new one each time, since a forged one takes much memory.
    const std::unique_ptr<Message> request(method->second.request->New());
    // Shared by all calls of this method, hence the Clear below. That is enough because reply
    // turns it into bytes before the next message is taken, even when it sends them late.
    Message& response = *method->second.response;
    // Both checks come before the handler, so a refused request leaves the account unchanged.
    if (!request->ParseFromString(message.content) || holdsTooMuch(*request, *account))
        return peer.closeWhenSent();
    response.Clear();
    method->second.answer(*account, *request, response);
    const bool isSynchronised = message.id == rpc::synchronizeRequest.requestMsgId;
    if (isSynchronised && visitor.admission.isBinding)
        account->clear_bounddevice(); // now the phone knows
    // Saved before the reply: the other way round, a stop in between could lose something that the
    // phone has already been told.
    accounts.save();
    reply(peer, message, method->second.name, response);
    if (isSynchronised)
        deliver(peer, *account);
}

// The id is tested before the content is parsed. A report of another type, or one that can't be
// parsed, changes nothing here.
void GameServers::takeReport(serverData::Account& account, const WireMessage& message) const {
    if (InfiniteModeWin run;
        message.id == rpc::infiniteModeWinRequest.requestMsgId && run.ParseFromString(message.content))
        takeVoyage(account, calendar.today(), run);
    if (SyncBaseInfo info;
        message.id == rpc::syncBaseInfo.requestMsgId && info.ParseFromString(message.content))
        setProfile(account, info.nickname(), info.headimage());
}

// Sends all orders that no phone has confirmed yet.
void GameServers::deliver(Peer& peer, const serverData::Account& account) {
    // Request number 0 marks a message that answers no request. Sending does not remove an order,
    // so the phone can receive the same one again after its next login or synchronisation.
    for (const DeliverItemNotify& order : account.deliveries())
        peer.send(toWire({rpc::deliverItemNotify.requestMsgId, 0, order.SerializeAsString()}));
}

void GameServers::takeWebRequest(Peer& peer, std::string_view bytes) {
    // For "GET /payment?orderId=7 HTTP/1.1" the first space is at 3, so the path starts at 4 and
    // runs to the space at 22. Without a space, npos plus 1 wraps to 0 and the whole text counts
    // as the path.
    const size_t start = bytes.find(' ') + 1; // "GET /buy_event?accountId=… HTTP/1.1"
    const std::string_view path = bytes.substr(start, bytes.find(' ', start) - start);
    hear("web", std::string(path));
    const Fault fault = faultOf("web");
    // The connection stays open without an answer, so the caller has to give up by itself.
    if (fault == Fault::SILENT)
        return;
    const bool isReport = path.starts_with("/new_player_event?") || path.starts_with("/buy_event?") ||
                          path.starts_with("/hongbao_event?");
    // Only the chosen branch runs. With a fault set, takePaymentNotice is not called, so the order
    // stays unpaid and a repeated notice can still succeed.
    const std::string_view status = fault != Fault::NONE ? "500 Out of order"
                                    : isReport           ? "200 OK"
                                                         : takePaymentNotice(path);
    peer.send(fmt::format("HTTP/1.1 {}\r\nContent-Length: 0\r\n\r\n", status));
    peer.closeWhenSent();
}

std::string_view GameServers::takePaymentNotice(std::string_view path) {
    constexpr std::string_view START = "/payment?orderId=", UNKNOWN = "404 Not Found";
    if (!path.starts_with(START))
        return UNKNOWN;
    const std::string orderId(path.substr(START.size()));
    // The notice names no account, so each one is asked in turn until one accepts the order.
    for (serverData::Account& account : *accounts.all.mutable_accounts()) {
        if (!takePayment(account, orderId))
            continue;
        const bool isSaved = accounts.save();
        // The player may be connected right now, so the order goes out at once. The null check
        // passes over web connections and those that have not sent anything yet.
        loop.forEachPeer([&](Peer& peer) {
            const auto* const visitor = static_cast<const Visitor*>(peer.memory.get());
            if (visitor && visitor->admission.accountId == account.accountid())
                deliver(peer, account);
        });
        // The payment service repeats its notice until it gets 200.
        return isSaved ? "200 OK" : "500 Full disk";
    }
    return UNKNOWN;
}

// Applies a fault in two stages: first to the response's fields, then to how its bytes are sent.
// For table requests the handler has already run and been saved, so a phone that gets no reply may
// repeat something that took effect.
void GameServers::reply(Peer& peer, const WireMessage& request, std::string_view name, Message& response) {
    const Fault fault = faultOf(name);
    // Needs a response type with a 32-bit errorCode field, which is looked up by name because the
    // type is not known here.
    if (fault == Fault::REFUSED)
        response.GetReflection()->SetInt32(&response, response.GetDescriptor()->FindFieldByName("errorCode"),
                                           static_cast<int>(ErrorCode::LOGIN_REFUSED));
    if (fault == Fault::IMPOSSIBLE)
        spoil(response);
    // The three merge faults only mean something for a synchronisation; other replies go out
    // unchanged under them.
    if (auto* const outcome = dynamic_cast<SynchronizeResponse*>(&response)) {
        const std::pair<Fault, SyncResult> results[] = {{Fault::MERGE_OK, SyncResult::MERGE_OK},
                                                        {Fault::MERGE_FAIL, SyncResult::MERGE_FAIL},
                                                        {Fault::OVERRIDE, SyncResult::OVERRIDE}};
        for (const auto& [wanted, result] : results)
            if (fault == wanted)
                outcome->set_syncresult(static_cast<int>(result));
    }
    // A reply's id is the request's id plus one, so request 100 is answered by 101. The request
    // number is sent back unchanged.
    const uint32_t id = fault == Fault::UNKNOWN ? UNKNOWN_MESSAGE : request.id + 1;
    const std::string wire = toWire({id, request.request, response.SerializeAsString()});
    switch (fault) {
    case Fault::SILENT:
        return;
    case Fault::LATE:
        // The lambda owns a copy of the bytes, since the local string is gone by the time it runs.
        return loop.after(settings.lateness, peer, [wire](Peer& waiting) { waiting.send(wire); });
    case Fault::CUT:
        // One byte short: of a 20-byte message 19 are sent, so the phone waits for an end that
        // never comes until the connection closes.
        peer.send(std::string_view(wire).substr(0, wire.size() - 1));
        return peer.closeWhenSent();
    case Fault::GARBAGE:
        return peer.send("HTTP/1.1 400 Bad Request\r\n\r\n");
    case Fault::TOO_LONG:
        // One byte more than the longest message allowed, to try the reader's limit.
        return peer.send(toWire({id, request.request, std::string(LONGEST_MESSAGE + 1, 'x')}));
    case Fault::TWICE:
        peer.send(wire);
        [[fallthrough]];
    // Also serves the faults that are already contained in the bytes, such as REFUSED, IMPOSSIBLE
    // and UNKNOWN, and sends the second copy for TWICE.
    default:
        peer.send(wire);
    }
}
