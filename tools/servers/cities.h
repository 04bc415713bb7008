// What the players have built. When two phones use the same account, the one that has come further counts.
#pragma once

#include "messages/client2server.pb.h"
#include "servers/serverData.pb.h"

void synchronizeCities(serverData::Account& account,
                       const clientToServerMsg::SynchronizeCityInfoRequest& request,
                       clientToServerMsg::SynchronizeCityInfoResponse& response);

// How far a city is at this moment, and how many stars it has cost. The servers store only what the phones
// tell them, and these don't tell that a stage has ended.
clientToServerMsg::SynchronizeCityInfoResponse::City
cityNow(int cityId, const clientToServerMsg::SynchronizeCityInfoResponse::City& stored);

// What a made-up player has built who has passed these levels.
google::protobuf::RepeatedPtrField<clientToServerMsg::GetFriendCityInfoResponse::City>
madeUpCities(int maxPassedLevelId);

// The rewards for a finished city, and for the first stage of all its buildings.
void giveCityReward(serverData::Account& account, const clientToServerMsg::GetCityRewardRequest& request,
                    clientToServerMsg::AwardResponse& response);
void giveLevelOneReward(serverData::Account& account, const clientToServerMsg::GetCityRewardRequest& request,
                        clientToServerMsg::AwardResponse& response);
void speedUpBuilding(serverData::Account& account, const clientToServerMsg::ReduceBuildCdRequest& request,
                     clientToServerMsg::PlainResponse& response);
