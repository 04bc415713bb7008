// The heads over a level button: the player's, and those of friends who have come just as far. A tap on the
// pile lays it out and tells who they are; the next touch anywhere puts it together again.
#pragma once

#include "engine/core/timers.h"
#include "engine/stage/node.h"

#include <string>
#include <vector>

class Panel;

class HeadStack final : public Node {
public:
    // Its origin is where the tip of the first head's frame points to. `levelId` is 0 for a button that no
    // friend stands on.
    HeadStack(int levelId, bool isPlayerHere);

    // The player may have chosen another picture.
    void updatePlayer();
    // The player has moved on: the head goes from the old pile to the new one.
    void takePlayerFrom(HeadStack& old);

private:
    struct Head {
        Panel* view;
        std::string nickname;
        int totalStar;
        Node* info = nullptr; // while the pile is laid out
    };

    Head makeHead(std::string_view kind, int headImage, std::string nickname, int totalStar);
    void pile();
    void open();
    void close();

    std::vector<Head> heads; // the first one lies on top
    bool hasPlayer = false;
    int orderOfButton = 0; // while the pile is closed; laid out it stands above the neighbours
    Timer waiting;
};
