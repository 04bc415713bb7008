#include "engine/engine.h"

#include "engine/files/files.h"
#include "engine/files/store.h"
#include "engine/network/http.h"
#include "engine/phone/desktop.h"
#include "engine/phone/phone.h"

struct Engine::Services {
    Services(const Settings& settings, MainQueue& mainQueue)
        : files(settings.assetFolder, settings.writableFolder),
          http(files, mainQueue) {}

    Files files;
    Store deviceStore{files, files.writable / "device.json"};
    Phone phone;
    Http http;
};

Engine::Engine(Settings settings)
    : system(settings.system),
      clock(std::move(settings.clock)),
      random(static_cast<uint64_t>(clock->seconds())),
      services(std::make_unique<Services>(settings, mainQueue)),
      files(services->files),
      deviceStore(services->deviceStore),
      phone(services->phone),
      http(services->http) {
    defineDesktopMethods(phone, deviceStore, mainQueue);
}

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
