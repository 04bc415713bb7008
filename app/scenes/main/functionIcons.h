// The icons of features on the home screen, in a column at each side. An icon stands there while its feature
// has something for the player: mail that came, an offer that lasts. Those on the right beyond the third are
// folded away until the player asks for them.
#pragma once

#include "app/ui/functionConfig.h"
#include "app/ui/mainEvents.h"
#include "engine/core/timers.h"
#include "engine/stage/node.h"

#include <vector>

class SceneBase;

class FunctionIcons {
public:
    // Of the features that are open at the level.
    FunctionIcons(Node& display, SceneBase& scene, int level);

    // A feature may have something for the player now, or nothing any more.
    void refresh();

    // The feature that the next level opens flies from its mark over that level's button to its place.
    void flyIn(const OpenedFunction& opened);
    // The icon, if there is one, goes where the feature can still be reached.
    void flyToMenu(FunctionName name);

private:
    struct Icon {
        FunctionRecord function;
        Node* view;
    };

    Node& column(AreaType area) const;
    void add(const FunctionRecord& function);
    void open(const FunctionRecord& function);
    void layOut();
    void countDown();

    Node& display;
    SceneBase& scene;
    int level;
    std::vector<Icon> icons;
    bool isFolded = true;
    Timer countingDown;
};
