// A building under construction: the crew at work, the bar that fills, and at the end a tick that waits for a
// tap. A short stage ends by itself. It hangs on its city, at the building's foot.
#pragma once

#include "engine/controls/percentBar.h"
#include "engine/layout/skeleton.h"

#include <functional>

class BuildingSite final : public Node {
public:
    // As the player's record has it: at work, or waiting for the tap.
    BuildingSite(int mapId, int buildingId);

    // The stage may be shown. `isCollected`: by a tap.
    std::function<void(bool isCollected)> finished;

    // Paid with gold: the crew goes at once, and the tick waits, however short the stage.
    void endWork();
    // As a tap on the tick; nothing while there is none.
    void collect();

protected:
    void onEnter() override;

private:
    void advance();
    void finishWork();
    void waitForTap();
    void end(bool isCollected);

    const int mapId, buildingId;
    Node* view;
    Skeleton& crew;
    Skeleton& tick;
    PercentBar& bar;
    Timer working;
    Timer ticking; // the tick shakes from time to time
    bool isWaiting = false;
};
