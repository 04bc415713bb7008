#include "engine/engine.h"

#include "engine/files/files.h"
#include "engine/files/store.h"
#include "engine/graphics/frameAnimation.h"
#include "engine/graphics/framePace.h"
#include "engine/graphics/input.h"
#include "engine/graphics/keyboard.h"
#include "engine/graphics/loader.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/recovery.h"
#include "engine/graphics/screen.h"
#include "engine/layout/layouts.h"
#include "engine/network/http.h"
#include "engine/network/sockets.h"
#include "engine/phone/desktop.h"
#include "engine/phone/phone.h"
#include "engine/sound/audio.h"
#include "engine/text/fonts.h"

#include <chrono>
#include <thread>

struct Engine::Services {
    Services(Settings& settings, Engine& engine)
        : files(settings.assetFolder, settings.writableFolder),
          screen(settings.screen, settings.title, engine.stage),
          keyboard(screen),
          input(screen, engine.stage, engine.touches, engine.notices),
          pictures(screen, files),
          fonts(files, screen),
          loader(files, pictures, engine.mainQueue, *engine.clock),
          recovery(screen, fonts, pictures, loader, engine.stage, engine.touches),
          layouts([this](const std::string& file) { return files.read(file); }),
          http(files, engine.mainQueue),
          sockets(engine.mainQueue),
          audio(settings.audio ? std::move(settings.audio) : makeMixer(files, engine.mainQueue)) {}

    Files files;
    Store deviceStore{files, files.writable / "device.json"};
    Phone phone;
    Screen screen;
    Keyboard keyboard;
    Input input;
    Pictures pictures;
    Fonts fonts;
    FrameAnimations frameAnimations;
    Loader loader;
    Recovery recovery;
    Layouts layouts;
    Http http;
    Sockets sockets;
    std::unique_ptr<Audio> audio;
};

Engine::Engine(Settings settings)
    : system(settings.system),
      clock(std::move(settings.clock)),
      random(static_cast<uint64_t>(clock->seconds())),
      services(std::make_unique<Services>(settings, *this)),
      files(services->files),
      deviceStore(services->deviceStore),
      phone(services->phone),
      screen(services->screen),
      pictures(services->pictures),
      fonts(services->fonts),
      frameAnimations(services->frameAnimations),
      loader(services->loader),
      layouts(services->layouts),
      http(services->http),
      sockets(services->sockets),
      audio(*services->audio) {
    defineDesktopMethods(phone, deviceStore, mainQueue, [this] { quit(); });
}

Engine::~Engine() = default;

void Engine::run() {
    Input& input = services->input;
    FramePace pace;
    while (input.read() && !isQuitting) {
        if (input.isInBackground()) {
            files.endFrame();
            input.wait();
            continue;
        }
        advance(pace.start(clock->steady()));
        screen.draw();
        const double rest = pace.rest(clock->steady(), frameInterval);
        std::this_thread::sleep_for(std::chrono::duration<double>(rest));
    }
}

void Engine::advance(double seconds) {
    ++frame.number;
    mainQueue.run();
    if (!screen.isWaiting) {
        frame.time += seconds;
        timers.advance(seconds);
        stage.advance(seconds);
    }
    files.endFrame();
}
