// Friends, their mail, and the energy that they send each other. These are players on other phones, and
// made-up players, who answer within seconds.
#pragma once

#include "app/messages/rpcEnum.h"
#include "messages/client2server.pb.h"
#include "servers/serverData.pb.h"
#include "tools/servers/accounts.h"
#include "tools/servers/items.h"
#include "tools/servers/players.h"

#include <functional>
#include <optional>
#include <vector>

// Puts a mail into the player's mailbox. The caller writes what this type of mail needs.
serverData::Mail& addMail(serverData::Account& receiver, MailType type, int64_t time);

class Friends {
    using Account = serverData::Account;
    using FriendInfo = clientToServerMsg::FriendInfo;

public:
    explicit Friends(Accounts& usedAccounts) : accounts(usedAccounts) {}

    void tellFriends(Account& account, clientToServerMsg::GetFriendInfoResponse& response);
    void recommend(Account& account, clientToServerMsg::RecommendFriendResponse& response);
    void add(Account& account, const clientToServerMsg::AddFriendRequest& request,
             clientToServerMsg::AddFriendResponse& response);
    void remove(Account& account, const clientToServerMsg::RemoveFriendRequest& request);
    // Ranks the player and his friends by score. `scoreOf` is used for made-up players.
    std::vector<RankedPlayer> rank(Account& account, const std::function<int(const FriendInfo&)>& scoreOf,
                                   const std::function<int(Account&)>& ownScoreOf);
    // Lists the friends who can help in an infinite run, and what each one adds.
    void tellHelpers(Account& account, clientToServerMsg::InfiniteModeResponse& response);
    void invite(Account& account, const clientToServerMsg::InfiniteModeInviteRequest& request,
                clientToServerMsg::InfiniteModeInviteResponse& response);
    void tellCities(const clientToServerMsg::GetFriendCityInfoRequest& request,
                    clientToServerMsg::GetFriendCityInfoResponse& response);

    void tellMail(Account& account, clientToServerMsg::GetMailResponse& response);
    // `day` is the number of the servers' day.
    void takeAnswers(Account& account, int day, const clientToServerMsg::ProcMailRequest& request,
                     clientToServerMsg::ProcMailResponse& response);

    void tellWhomToAsk(Account& account, int day,
                       clientToServerMsg::GetFriendListForStrengthResponse& response);
    void ask(Account& account, int day, const clientToServerMsg::AskFriendForStrengthRequest& request);
    static void tellFreeStrength(const Account& account, int day,
                                 clientToServerMsg::ReceiveStrengthInfoResponse& response);
    static void giveFreeStrength(Account& account, int day, clientToServerMsg::AwardResponse& response);

private:
    void settle(Account& account);
    // A player as this account sees him; empty for an unknown number.
    std::optional<FriendInfo> find(const Account& account, int64_t accountId);
    bool canHelp(const Account& account, int64_t accountId);
    bool mayAsk(const Account& account, int64_t accountId, int day); // for energy
    void growCloser(Account& account, int64_t accountId, int value);
    serverData::Mail& send(Account& receiver, MailType type, const FriendInfo& sender, int64_t time);
    bool answer(Account& account, int day, const serverData::Mail& mail, bool isAgreed, Goods& goods);

    Accounts& accounts;
};
