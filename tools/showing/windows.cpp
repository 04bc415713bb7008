#include "tools/showing/windows.h"

#include "app/game.h"
#include "app/language/languageConfig.h"
#include "app/models/models.h"
#include "app/scenes/sceneManager.h"
#include "engine/engine.h"
#include "engine/files/files.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/sprite.h"
#include "tools/showing/contactSheet.h"
#include "tools/windowStates/windowStates.h"

#include <algorithm>

namespace {

constexpr int OPENING = 90; // frames until it has come in and is at rest

class EmptyScene final : public SceneBase {
public:
    static constexpr auto modulePath = "show.scene";
    using Arguments = SceneArguments;

    void onOpened(const Arguments&) {}
};

// As a picture of its own, for the window ends with its game.
NodePtr screenOf(const WindowState& state, LanguageType language) {
    engine().files.finish(engine().files.writable);
    std::filesystem::remove_all(engine().files.writable);
    const Game game;
    languageConfig().setLanguage(language);
    models().initFromDisk("");
    sceneManager().openScene<EmptyScene>({});
    state.open();
    for (int i = 0; i < OPENING; ++i)
        engine().advance(1.0 / 60);
    return std::make_shared<Sprite>(
        engine().pictures.fromPixels(engine().screen.paint(*engine().stage.running())));
}

} // namespace

bool showWindow(std::string_view modulePath, ContactSheet& sheet) {
    const auto& all = allWindowStates();
    const auto found = std::ranges::find(all, modulePath, &WindowStatesOf::modulePath);
    if (found == all.end())
        return false;
    for (const LanguageType language : {LanguageType::ENGLISH, LanguageType::CHINESE})
        for (const WindowState& state : found->make())
            sheet.add(screenOf(state, language), state.name);
    return true;
}
