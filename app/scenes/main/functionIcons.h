// The icons of features on the home screen, in a column at each side. An icon is shown while its feature has
// something for the player, such as new mail or an offer. On the right, all icons after the third are folded
// away until the player opens the list.
#pragma once

#include "app/ui/functionConfig.h"
#include "app/ui/mainEvents.h"
#include "engine/core/timers.h"
#include "engine/stage/node.h"

#include <vector>

class SceneBase;

class FunctionIcons {
public:
    // Shows icons only for features that are open at this level.
    FunctionIcons(Node& display, SceneBase& scene, int level);

    // Shows and hides icons as the features have changed.
    void refresh();

    // Shows a feature that has just been opened: its icon flies from its mark above the level's button to its
    // place.
    void flyIn(const OpenedFunction& opened);
    // When the feature has nothing more for today, its icon flies to the menu, where it can still be found.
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
