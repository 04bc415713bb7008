// Made-up players, so that rankings and friends' lists aren't empty.
#pragma once

#include "messages/client2server.pb.h"

#include <vector>

// Always the same ones, the furthest first.
std::vector<clientToServerMsg::FriendInfo> madeUpPlayers();
