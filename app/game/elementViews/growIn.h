// Brings up what comes out of an element that has gone: the rules have put it into the cell already, and its
// view has waited there, hidden.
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
