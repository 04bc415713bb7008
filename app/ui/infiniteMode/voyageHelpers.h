// The friends who can help in an infinite run, and those whom the player has chosen. The harbour and the
// window for choosing share this record. It outlives both, since answers to invitations may come later.
#pragma once

#include "app/attempt/gameArgs.h"

#include <map>

namespace clientToServerMsg {
class InfiniteModeResponse;
}

struct VoyageHelpers {
    static constexpr int MAX_SELECTED_FRIENDS = 3;

    std::vector<Helper> friendsCanHelp;
    std::map<int64_t, bool> friendsChosen; // empty until the player has confirmed a choice

    // Adds the friends that the server names, without doubles.
    void add(const clientToServerMsg::InfiniteModeResponse& reply);
    std::vector<Helper> chosen() const; // in the order of the friends
};
using VoyageHelpersPtr = std::shared_ptr<VoyageHelpers>;
