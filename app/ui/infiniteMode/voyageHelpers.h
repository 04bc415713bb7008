// The friends who can come along on an endless voyage, and those whom the player has chosen. The harbour and
// its chooser share one record; an invitation may still be answered when both have closed.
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

    // Adds the friends whom the server names, each once.
    void add(const clientToServerMsg::InfiniteModeResponse& reply);
    std::vector<Helper> chosen() const; // in the order of the friends
};
using VoyageHelpersPtr = std::shared_ptr<VoyageHelpers>;
