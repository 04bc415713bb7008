// The way to a window that is of no use without the servers.
#pragma once

#include <string>

class Life;

// Opens the window once a server has answered, or tells the player that there is no network. More taps
// meanwhile change nothing.
void openOnlineWindow(Life& life, const std::string& modulePath);
