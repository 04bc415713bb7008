// A building under construction: the crew at work, a bar that fills and, at the end, a tick that waits for a
// tap. A short stage ends by itself. The node is added to the city, at the building's foot.
#pragma once

#include "engine/controls/percentBar.h"
#include "engine/layout/skeleton.h"

#include <functional>

// Whether the crew is just arriving, or the site is shown as the player's record says: at work, or waiting
// for the tap.
enum class SiteState { BEGINNING, AS_LEFT };

class BuildingSite final : public Node {
public:
    BuildingSite(int mapId, int buildingId, SiteState state);

    // Called when the finished stage can be shown. `isCollected` says whether the player has tapped the tick.
    std::function<void(bool isCollected)> finished;

    // Shines while the crew is at work. Whoever adds the site puts the light behind its house, which it would
    // veil.
    const NodePtr light;

    // Called when the player has paid gold to finish the stage. The crew leaves at once, and the tick waits
    // for a tap, even after a short stage.
    void endWork();
    // Does the same as a tap on the tick. Ignored while there is no tick.
    void collect();

protected:
    void onEnter() override;

private:
    void advance();
    void finishWork();
    void endStage();
    void waitForTap();
    void end(bool isCollected);

    const int mapId, buildingId;
    Node* view;
    Skeleton& crew;
    Skeleton& tick;
    PercentBar& bar;
    Timer working;
    Timer ticking; // shakes the tick from time to time
    bool isWaiting = false;
};
