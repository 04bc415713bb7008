// What the game can ask its servers: every method with the messages that it takes and brings back, the
// reports that nobody answers, and what the servers send unasked.
//
//     rpcService().ask(rpc::ping, message, [](const clientToServerMsg::PlainResponse& reply) { … });
//
// Who sends or reads a message includes its class as well, "messages/client2server.pb.h", in a source file:
// that header costs the compiler two seconds.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

namespace clientToServerMsg {
class AddFriendRequest;
class AddFriendResponse;
class AskFriendForStrengthRequest;
class AwardResponse;
class BuyItemRequest;
class BuyItemResponse;
class Day2ActivityInfoResponse;
class DeliverItemNotify;
class ExitInfiniteMode;
class GetCityRewardRequest;
class GetFriendCityInfoRequest;
class GetFriendCityInfoResponse;
class GetFriendInfoResponse;
class GetFriendLevelRankRequest;
class GetFriendLevelRankResponse;
class GetFriendListForStrengthResponse;
class GetMailResponse;
class GetNewbieGiftInfoRequest;
class GetNewbieGiftInfoResponse;
class GetNewbieGiftRequest;
class GetNewbieGiftResponse;
class GetPushGiftRequest;
class GetPushGiftResponse;
class GetPushGiftSellResponse;
class GetSigninAward2Request;
class GetSigninAward2Response;
class GetSigninInfo2Response;
class GetStoreInfoRequest;
class GetStoreInfoResponse;
class GetTaskListResponse;
class GetTaskRewardRequest;
class GetTaskRewardResponse;
class GetUpdatePrizeRequest;
class InfiniteModeInviteRequest;
class InfiniteModeInviteResponse;
class InfiniteModeRankResponse;
class InfiniteModeResponse;
class InfiniteModeWin;
class LogSynchronizeRequest;
class PingRequest;
class PlainRequest;
class PlainResponse;
class ProcMailRequest;
class ProcMailResponse;
class ReceiveStrengthInfoResponse;
class RecommendFriendResponse;
class ReduceBuildCdRequest;
class RemoveFriendRequest;
class SendGameResume;
class StarAwardRequest;
class SyncBaseInfo;
class SynchronizeCityInfoRequest;
class SynchronizeCityInfoResponse;
class SynchronizeLevelRequest;
class SynchronizeLevelResponse;
class SynchronizeRequest;
class SynchronizeResponse;
} // namespace clientToServerMsg

// The servers know a method by the number of its request. The reply has the next number.
struct RpcName {
    std::string_view name;
    uint32_t requestMsgId = 0;
    double longestWait = 5; // seconds from the sending to the reply
    uint32_t responseMsgId() const { return requestMsgId + 1; }
};
template <typename Request, typename Response>
struct RpcMethod : RpcName {};
template <typename Message>
struct RpcReport : RpcName {};
template <typename Message>
struct RpcNotify : RpcName {};

// The login uses these numbers directly, without a method.
namespace loginMsgId {
constexpr uint32_t loginRequest = 1;
constexpr uint32_t loginResponse = 2;
constexpr uint32_t gameServerLoginRequest = 3;
constexpr uint32_t gameServerLoginResponse = 4;
} // namespace loginMsgId

namespace rpc {
using namespace clientToServerMsg;

// Synchronisation and statistics
inline constexpr RpcMethod<SynchronizeRequest, SynchronizeResponse> synchronizeRequest{
    {"synchronizeRequest", 100, 60}}; // a large bag takes its time on a slow network
inline constexpr RpcMethod<SynchronizeLevelRequest, SynchronizeLevelResponse> synchronizeLevelRequest{
    {"synchronizeLevelRequest", 102}};
inline constexpr RpcMethod<SynchronizeCityInfoRequest, SynchronizeCityInfoResponse>
    synchronizeCityInfoRequest{{"synchronizeCityInfoRequest", 104}};
inline constexpr RpcMethod<LogSynchronizeRequest, PlainResponse> logSynchronize{{"logSynchronize", 106}};
inline constexpr RpcMethod<PingRequest, PlainResponse> ping{{"ping", 108}};

// Friends
inline constexpr RpcMethod<PlainRequest, GetFriendInfoResponse> getFriendInfo{{"getFriendInfo", 120}};
inline constexpr RpcMethod<AddFriendRequest, AddFriendResponse> addFriendRequest{{"addFriendRequest", 122}};
inline constexpr RpcMethod<RemoveFriendRequest, PlainResponse> removeFriendRequest{
    {"removeFriendRequest", 124}};
inline constexpr RpcMethod<PlainRequest, RecommendFriendResponse> recommendFriendRequest{
    {"recommendFriendRequest", 126}};
inline constexpr RpcMethod<GetFriendCityInfoRequest, GetFriendCityInfoResponse> getFriendCityInfoRequest{
    {"getFriendCityInfoRequest", 128}};
inline constexpr RpcMethod<GetFriendLevelRankRequest, GetFriendLevelRankResponse> getFriendLevelRank{
    {"getFriendLevelRank", 130}};

// Mail and energy
inline constexpr RpcMethod<PlainRequest, GetMailResponse> getMailRequest{{"getMailRequest", 140}};
inline constexpr RpcMethod<ProcMailRequest, ProcMailResponse> procMailRequest{{"procMailRequest", 142}};
inline constexpr RpcMethod<AskFriendForStrengthRequest, PlainResponse> askFriendForStrengthRequest{
    {"askFriendForStrengthRequest", 144}};
inline constexpr RpcMethod<PlainRequest, GetFriendListForStrengthResponse> getFriendListForStrengthRequesst{
    {"getFriendListForStrengthRequesst", 146}};
inline constexpr RpcMethod<PlainRequest, ReceiveStrengthInfoResponse> receiveStrengthInfoRequest{
    {"receiveStrengthInfoRequest", 148}};
inline constexpr RpcMethod<PlainRequest, AwardResponse> receiveStrengthRequest{
    {"receiveStrengthRequest", 150}};

// Sign-in, tasks, stars, updates
inline constexpr RpcMethod<PlainRequest, GetSigninInfo2Response> getSigninInfo2Requeset{
    {"getSigninInfo2Requeset", 160}};
inline constexpr RpcMethod<GetSigninAward2Request, GetSigninAward2Response> getSigninAward2Request{
    {"getSigninAward2Request", 162}};
inline constexpr RpcMethod<PlainRequest, GetTaskListResponse> getTaskListRequest{{"getTaskListRequest", 164}};
inline constexpr RpcMethod<GetTaskRewardRequest, GetTaskRewardResponse> getTaskRewardRequest{
    {"getTaskRewardRequest", 166}};
inline constexpr RpcMethod<StarAwardRequest, AwardResponse> starAwardRequest{{"starAwardRequest", 168}};
inline constexpr RpcMethod<GetUpdatePrizeRequest, AwardResponse> getUpdatePrize{{"getUpdatePrize", 170}};

// Shop and gifts
inline constexpr RpcMethod<GetStoreInfoRequest, GetStoreInfoResponse> getStoreInfo{{"getStoreInfo", 180}};
inline constexpr RpcMethod<BuyItemRequest, BuyItemResponse> buyItem{{"buyItem", 182}};
inline constexpr RpcMethod<GetPushGiftRequest, GetPushGiftResponse> getPushGiftRequest{
    {"getPushGiftRequest", 184}};
inline constexpr RpcMethod<PlainRequest, GetPushGiftSellResponse> getPushGiftSellRequest{
    {"getPushGiftSellRequest", 186}};
inline constexpr RpcMethod<GetNewbieGiftInfoRequest, GetNewbieGiftInfoResponse> getNewbieGiftInfoRequest{
    {"getNewbieGiftInfoRequest", 188}};
inline constexpr RpcMethod<GetNewbieGiftRequest, GetNewbieGiftResponse> getNewbieGiftRequest{
    {"getNewbieGiftRequest", 190}};
inline constexpr RpcMethod<PlainRequest, Day2ActivityInfoResponse> day2ActiviityInfoRequest{
    {"day2ActiviityInfoRequest", 192}};
inline constexpr RpcMethod<PlainRequest, AwardResponse> day2ActivityAwardRequest{
    {"day2ActivityAwardRequest", 194}};

// City
inline constexpr RpcMethod<GetCityRewardRequest, AwardResponse> getCityRewardRequest{
    {"getCityRewardRequest", 200}};
inline constexpr RpcMethod<GetCityRewardRequest, AwardResponse> getCityLevelOneRewardRequest{
    {"getCityLevelOneRewardRequest", 202}};
inline constexpr RpcMethod<ReduceBuildCdRequest, PlainResponse> reduceBuildCdRequest{
    {"reduceBuildCdRequest", 204}};

// Infinite mode
inline constexpr RpcMethod<PlainRequest, InfiniteModeResponse> infiniteModeRequest{
    {"infiniteModeRequest", 220}};
inline constexpr RpcMethod<PlainRequest, InfiniteModeRankResponse> infiniteModeRankRequest{
    {"infiniteModeRankRequest", 222}};
inline constexpr RpcMethod<PlainRequest, InfiniteModeRankResponse> getFriendInfiniteModeRankRequest{
    {"getFriendInfiniteModeRankRequest", 224}};
inline constexpr RpcMethod<PlainRequest, AwardResponse> infiniteModeAwardRequest{
    {"infiniteModeAwardRequest", 226}};
inline constexpr RpcMethod<InfiniteModeInviteRequest, InfiniteModeInviteResponse> infiniteModeInviteRequest{
    {"infiniteModeInviteRequest", 228, 60}}; // the friends rest from then on, even if nobody hears of it

// Reports
inline constexpr RpcReport<PlainRequest> enterInfiniteMode{{"enterInfiniteMode", 500}};
inline constexpr RpcReport<ExitInfiniteMode> exitInfiniteMode{{"exitInfiniteMode", 501}};
inline constexpr RpcReport<InfiniteModeWin> infiniteModeWinRequest{{"infiniteModeWinRequest", 502}};
inline constexpr RpcReport<SendGameResume> sendGameResume{{"sendGameResume", 503}};
inline constexpr RpcReport<SyncBaseInfo> syncBaseInfo{{"syncBaseInfo", 504}};

// From the servers
inline constexpr RpcNotify<DeliverItemNotify> deliverItemNotify{{"deliverItemNotify", 600}};

// All of them. A new one also joins the list in rpcDefine.cpp, by which the test servers know its name.
std::span<const RpcName> all();

} // namespace rpc
