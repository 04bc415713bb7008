/*
 * Ties a scene's timers, event handlers and server answers to its stage. The constructor puts the
 * scene on the stage, `onCreated` subscribes to the app's notices, and `onDestroyed` ends what is
 * still running, while the object itself may live on for a while. Answers that arrive in that time
 * are recognised by `openMark`, which `onDestroyed` resets.
 */
#include "app/scenes/sceneBase.h"

#include "app/event/eventBus.h"
#include "app/network/rpcService.h"
#include "engine/engine.h"

SceneBase::SceneBase() : events(eventBus()) {
    stageScene->add(rootView);
    stageScene->add(touchLayer);
    engine().stage.replace(stageScene);
}

SceneBase::~SceneBase() {
    stopAllTimers(); // what it started after its end
}

void SceneBase::onCreated() {
    toForeground =
        engine().notices.cameToForeground.connect([this] { rootView->nextFrame([this] { onWake(); }); });
    toBackground = engine().notices.wentToBackground.connect([this] { onSleep(); });
}

void SceneBase::onDestroyed() {
    destroyed = true;
    openMark.reset();
    stopAllTimers();
    enableTouchScene();
    toForeground.disconnect();
    toBackground.disconnect();
    events.unbindAll();
}

Timer SceneBase::createTimer(double interval, Timers::Tick callback) {
    timers.push_back(engine().timers.every(interval, std::move(callback)));
    return timers.back();
}

void SceneBase::stopAllTimers() {
    // The list is swapped for an empty one first, so the loop runs over its own copy.
    for (Timer& timer : std::exchange(timers, {}))
        timer.stop();
}

void SceneBase::delayCall(double delaySeconds, std::function<void()> callback) {
    // This is an action of `rootView`, so `stopAllTimers` doesn't stop it.
    rootView->run(sequence(delay(delaySeconds), call(std::move(callback))));
}

void SceneBase::request(std::string_view method, const Json& message,
                        std::function<void(const Json& reply)> callback) {
    rpcService().request(
        method, message,
        dropLate(openMark, "收到消息" + std::string(method) + "，但场景已经关闭", std::move(callback)));
}

void SceneBase::disableTouchScene() {
    // A second call keeps the running listener, so one `enableTouchScene` is enough however often
    // touches were disabled.
    if (!touchBlock.isListening())
        touchBlock = touchLayer->onTouch({.began = [](const Touch&) { return true; }});
}

void SceneBase::enableTouchScene() {
    touchBlock.stop();
}
