// How long the player waits for a window: from the call that opens it to its first picture on the screen.
#include "app/game.h"
#include "app/models/levelInfo.h"
#include "app/models/models.h"
#include "app/models/playerInfo.h"
#include "app/scenes/sceneManager.h"
#include "app/ui/panels/exitGameUI.h"
#include "app/ui/uiManager.h"
#include "app/ui/update/updateUI.h"
#include "engine/engine.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/screen.h"
#include "engine/layout/layouts.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

namespace {

class EmptyScene final : public SceneBase {
public:
    static constexpr auto modulePath = "bench.scene";
    using Arguments = SceneArguments;

    void onOpened(const Arguments&) {}
};

template <typename Window>
void openWindow(benchmark::State& state) {
    const bool isFirstTime = state.range(0) != 0; // the layout is read anew
    Engine machine{{.screen = ScreenKind::HIDDEN, .writableFolder = "build/bench"}};
    machine.log.setSink([](std::string_view) {});
    Game quorvella;
    models().initFromDisk("");
    sceneManager().openScene<EmptyScene>({});
    uiManager().preload(); // as at the login
    while (!machine.pictures.isLoaded("ui/large/large.plist") ||
           !machine.pictures.isLoaded("ui/common/panelMedium.png")) {
        machine.advance(1.0 / 60);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    uiManager().pushUi<Window>(); // the creature on it and the sound of it come from the disk once
    machine.advance(1.0 / 60);
    machine.screen.draw();
    for (auto _ : state) {
        state.PauseTiming();
        sceneManager().openScene<EmptyScene>({true});
        machine.advance(1.0 / 60);
        if (isFirstTime)
            machine.layouts.forget();
        state.ResumeTiming();
        uiManager().pushUi<Window>();
        machine.advance(1.0 / 60);
        machine.screen.draw();
    }
}
BENCHMARK(openWindow<ExitGameUI>)->ArgName("first")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond);
BENCHMARK(openWindow<UpdateUI>)->ArgName("first")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond);

} // namespace
