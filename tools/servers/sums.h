// Counts what the phones of an account have won and spent into one sum. README.md explains the rules.
#pragma once

#include "messages/client2server.pb.h"
#include "servers/serverData.pb.h"

void countChanges(serverData::Account& account, const clientToServerMsg::SynchronizeRequest& request);
// Whether the servers had lost the sum from which the phone starts, and maybe more that it was told with it.
bool hasLostSum(const serverData::Account& account, const clientToServerMsg::SynchronizeRequest& request);
// Records gold leaves that a phone has found on boards. Each one counts once, even when several phones find
// it.
void takeClaims(serverData::Account& account, const std::string& phoneId,
                const commonMessage::GoldSync& claims);
