// Shows an element that comes out of another one that was cleared. The rules have already put it into the
// cell, where its view is hidden until now.
#pragma once

#include "app/game/elementModels/baseElement.h"
#include "app/game/elementViews/entityView.h"
#include "app/game/levelView.h"

inline void growIn(LevelView& levelView, const ElementPtr& successor, double seconds, double fromScale = 0) {
    if (EntityView* view = successor ? levelView.getEntityViewById(successor->getId()) : nullptr) {
        view->setScale(fromScale);
        view->setVisible(true);
        view->run(scaleTo(seconds, 1));
    }
}
