// The test servers' players, but some have the widest name that a player can type.
#pragma once

#include "tools/servers/players.h"

inline std::vector<clientToServerMsg::FriendInfo> oddPlayers() {
    auto players = madeUpPlayers();
    for (size_t i = 6; i < players.size(); i += 41)
        players[i].set_nickname("WMWMWMWMWMWMWMW");
    return players;
}
