#include "engine/engine.h"

#include "engine/files/files.h"
#include "engine/files/store.h"
#include "engine/layout/layouts.h"
#include "engine/phone/desktop.h"
#include "engine/phone/phone.h"

struct Engine::Services {
    explicit Services(const Settings& settings)
        : files(settings.assetFolder, settings.writableFolder),
          layouts([this](const std::string& file) { return files.read(file); }) {}

    Files files;
    Layouts layouts;
    Store deviceStore{files, files.writable / "device.json"};
    Phone phone;
};

Engine::Engine(Settings settings)
    : system(settings.system),
      clock(std::move(settings.clock)),
      random(static_cast<uint64_t>(clock->seconds())),
      services(std::make_unique<Services>(settings)),
      files(services->files),
      layouts(services->layouts),
      deviceStore(services->deviceStore),
      phone(services->phone) {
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
