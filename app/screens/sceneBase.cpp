/*
 * Puts a scene on the stage as soon as it is constructed, and ends its activity in `onDestroyed`
 * without taking the stage away, which the constructor of the next scene does.
 */
#include "app/screens/sceneBase.h"

#include "engine/engine.h"

SceneBase::SceneBase() {
    stageScene->add(rootView);
    stageScene->add(touchLayer);
    engine().stage.replace(stageScene);
}

SceneBase::~SceneBase() = default;

void SceneBase::onCreated() {
    toForeground =
        engine().notices.cameToForeground.connect([this] { rootView->later(0, [this] { onWake(); }); });
    toBackground = engine().notices.wentToBackground.connect([this] { onSleep(); });
}

void SceneBase::onDestroyed() {
    destroyed = true;
    life.end();
    stageScene->endLife(); // the scene stays visible until the next one is there
    enableTouchScene();
    toForeground.disconnect();
    toBackground.disconnect();
}

void SceneBase::disableTouchScene() {
    if (!touchBlock.isListening())
        touchBlock = touchLayer->onTouch({.began = [](const Touch&) { return true; }});
}

void SceneBase::enableTouchScene() {
    touchBlock.stop();
}

// All holders share one mark, which is kept here only weakly: it expires with the last holder, and
// the next call makes a new one.
std::shared_ptr<void> SceneBase::stay() {
    std::shared_ptr<void> held = staying.lock();
    if (!held)
        staying = held = std::make_shared<char>();
    return held;
}
