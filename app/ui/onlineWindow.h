// Opens windows that are useless without a server.
#pragma once

#include <string>

class Life;

// Open the window once a server has answered; without an answer, they tell the player that there is no
// network. Whoever has opened another window meanwhile doesn't want this one any more.
void openOnlineWindow(Life& life, const std::string& modulePath);
void openFriends(Life& life); // with their current data
void openSignIn(Life& life);  // with the current week; at once when that is known
