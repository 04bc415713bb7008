#include "engine/engine.h"

Engine::Engine(Settings settings)
    : system(settings.system),
      clock(std::move(settings.clock)),
      random(static_cast<uint64_t>(clock->seconds())) {}

Engine::~Engine() = default;

void Engine::advance(double seconds) {
    ++frame.number;
    mainQueue.run();
    timers.advance(seconds);
    stage.advance(seconds);
}

Engine& engine() {
    require(Engine::current() != nullptr, "No engine is running");
    return *Engine::current();
}
