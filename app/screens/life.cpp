/*
 * Drives a screen's timers and delayed calls from one engine timer that ticks every frame, and
 * keeps them in separate lists so that `stopAllTimers` can leave the delayed calls alone.
 */
#include "app/screens/life.h"

#include "engine/engine.h"

Life::Life(std::string lateAnswerLine)
    : lateLine(std::move(lateAnswerLine)),
      advancing(engine().timers.every(0, [this](double seconds) {
          timers.advance(seconds);
          delays.advance(seconds);
      })) {}

Timer Life::createTimer(double interval, Timers::Tick callback) {
    return timers.every(interval, std::move(callback));
}

void Life::delayCall(double delay, std::function<void()> callback) {
    delays.later(delay, std::move(callback));
}

void Life::end() {
    refuseAnswers();
    advancing.stop();
    timers.stopAll();
    delays.stopAll();
    events.unbindAll();
}
