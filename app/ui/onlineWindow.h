// Opens windows that are useless without a server.
#pragma once

#include <string>

class Life;

// Opens the window once a server has answered; without an answer, tells the player that there is no network.
// Further taps are ignored meanwhile.
void openOnlineWindow(Life& life, const std::string& modulePath);
