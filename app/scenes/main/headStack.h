// The pictures of players over a level button: the player's own, and those of friends who have come just as
// far. A tap on the pile spreads it out and shows the names; the next touch anywhere closes it.
#pragma once

#include "engine/core/timers.h"
#include "engine/stage/node.h"

#include <string>
#include <vector>

class Panel;

class HeadStack final : public Node {
public:
    // The node's origin is the tip of the first picture's frame. `levelId` is 0 for a button without friends.
    HeadStack(int levelId, bool isPlayerHere);

    // Shows the picture that the player has now; he may have chosen another one.
    void updatePlayer();
    // Moves the player's picture from the old pile to this one, since he has passed a level.
    void takePlayerFrom(HeadStack& old);

private:
    struct Head {
        Panel* view;
        std::string nickname;
        int totalStar;
        Node* info = nullptr; // null while the pile is closed
    };

    Head makeHead(std::string_view kind, int headImage, std::string nickname, int totalStar);
    void pile();
    void open();
    void close();

    std::vector<Head> heads; // the first one lies on top
    bool hasPlayer = false;
    // The button's drawing order while the pile is closed; an open pile lies above the neighbours.
    int orderOfButton = 0;
    Timer waiting;
};
