/*
 * Runs the real game without anyone playing and takes pictures of it for a contact sheet. Each run
 * has the same order: forget the last player, create a Game, enter an empty scene, open something,
 * let time pass, take a picture. Time moves only when the code here advances the engine. The
 * pictures are copies of the pixels, so they outlive the game that they show.
 */
#include "tools/showing/windows.h"

#include "app/config/cityConfig.h"
#include "app/game.h"
#include "app/game/city.h"
#include "app/language/languageConfig.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/models.h"
#include "app/screens/sceneManager.h"
#include "engine/engine.h"
#include "engine/files/files.h"
#include "engine/graphics/clipping.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/sprite.h"
#include "tools/guidePlayer/guidePlayer.h"
#include "tools/showing/contactSheet.h"
#include "tools/windowStates/windowStates.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

constexpr double OPENING = 0.7; // seconds until a step of a guide has appeared, and its animation begins

// A scene without content, so that a picture shows only what was opened on it.
class EmptyScene final : public SceneBase {
public:
    static constexpr auto modulePath = "show.scene";
    using Arguments = SceneArguments;

    void onOpened(const Arguments&) {}
};

// Starts the game with a new player.
void enter(LanguageType language) {
    // The player is new only if forgetPlayer ran before the game was created. Otherwise the models
    // would read what the last run left on the disk.
    languageConfig().setLanguage(language);
    models().initFromDisk("");
    sceneManager().openScene<EmptyScene>({});
}

void forgetPlayer() {
    engine().files.finish(engine().files.writable);
    std::filesystem::remove_all(engine().files.writable);
}

// Goes in steps of a frame, so that animations and delayed calls run as they do in play. It covers
// at least the given time, and zero does nothing.
void pass(double seconds) {
    constexpr double FRAME = 1.0 / 60;
    for (double time = 0; time < seconds; time += FRAME)
        engine().advance(FRAME);
}

// Takes a picture, since the screen ends together with its game.
NodePtr takePicture(const Node& root = *engine().stage.running(), Size size = Scene::SIZE) {
    // The default root is looked up at each call, so it is the scene that runs at that moment.
    return std::make_shared<Sprite>(engine().pictures.fromPixels(engine().screen.paint(root, size)));
}

} // namespace

bool showWindow(std::string_view modulePath, ContactSheet& sheet) {
    const auto& all = allWindowStates();
    const auto found = std::ranges::find(all, modulePath, &WindowStatesOf::modulePath);
    if (found == all.end())
        return false;
    for (const LanguageType language : {LanguageType::ENGLISH, LanguageType::CHINESE})
        for (const WindowState& state : found->make()) {
            // The game of the previous state ended with its pass through the loop, so its files
            // can go now. A new game for each state keeps one state from changing the next.
            forgetPlayer();
            const Game game;
            enter(language);
            state.open();
            pass(state.rest);
            sheet.add(takePicture(), state.name);
        }
    return true;
}

bool showGuide(int number, ContactSheet& sheet) {
    for (const LanguageType language : {LanguageType::ENGLISH, LanguageType::CHINESE}) {
        forgetPlayer();
        const Game game;
        enter(language);
        // The player of the guide moves the time through this function.
        GuidePlayer player([] { engine().advance(1.0 / 60); });
        if (!player.open(number))
            return false;
        int step = 0;
        player.play([&](const GuideLayer& guide) {
            // Other guides may come up during play. This leaves only the callback, and the play
            // goes on.
            if (guide.number != number)
                return;
            pass(OPENING);
            sheet.add(takePicture(), fmt::format("guide {}, step {}", number, ++step));
        });
    }
    return true;
}

void showCities(int stage, ContactSheet& sheet) {
    constexpr int COLUMNS = 3;
    constexpr double SCALE = 0.5, GAP = 4;
    constexpr Size TILE{360, 324};
    constexpr Vec2 CITY{180, 145};

    forgetPlayer();
    const Game game;
    enter(LanguageType::ENGLISH);
    const std::vector<CityRecord>& cities = cityBuildInfoHelper().getCityInfos();
    // Rounded up: 10 cities need (10 + 2) / 3 = 4 rows.
    const int rows = (static_cast<int>(cities.size()) + COLUMNS - 1) / COLUMNS;
    // There is a gap between tiles but none at the edge: the width is 3 * 364 - 4 = 1088.
    const Size size{COLUMNS * (TILE.width + GAP) - GAP, rows * (TILE.height + GAP) - GAP};
    auto* const root = engine().stage.running()->add(std::make_shared<Node>(size));
    // A copy, so that the raised stages do not get into the player's record.
    for (CityRecord city : cities) {
        int buildingId = 0;
        for (BuildingRecord& building : city.buildings) {
            ++buildingId;
            // Rises only while the next stage is configured, so stage 99 ends at the last one that
            // exists.
            while (building.process < stage &&
                   cityConfig().getStage(city.mapId, buildingId, building.process + 1))
                ++building.process;
        }
        const int place = city.mapId - 1;
        auto* const tile =
            root->add(std::make_shared<ClipNode>(std::vector<Rect>{{0, 0, TILE.width, TILE.height}}));
        // Heights count from the bottom, so the first row is placed at the top. City 5 has place
        // 4, which is column 1 of row 1, at x = 364.
        tile->setPosition({place % COLUMNS * (TILE.width + GAP),
                           size.height - TILE.height - place / COLUMNS * (TILE.height + GAP)});
        auto* const sky = tile->add(std::make_shared<Sprite>("ui/mainUi/newbkg.jpg"));
        sky->setScale(SCALE);
        sky->setPosition(CITY);
        auto* const island = tile->add(std::make_shared<City>(city));
        island->setScale(SCALE);
        island->setPosition(CITY);
    }
    pass(OPENING);
    sheet.add(takePicture(*root, size), "");
}
