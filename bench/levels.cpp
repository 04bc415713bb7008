// Measures levels: the slowest frames while a level is loaded and played, and when the first bomb of each
// colour is made; starting a level again, the display around the board, and the highlights of the tutorial.
// Also checks whether memory grows from one tour to the next, through twenty levels and the boards that each
// show one kind of piece.
#include "app/attempt/gameArgs.h"
#include "app/boot/gameMode.h"
#include "app/game.h"
#include "app/models/account/playerInfo.h"
#include "app/models/models.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/game/states/gameDefine.h"
#include "app/ui/guide/guideLayer.h"
#include "app/ui/guide/guidePanel.h"
#include "app/ui/guide/guideUI.h"
#include "app/utils/loadResourcesAsync.h"
#include "bench/frameCost.h"
#include "bench/loadPictures.h"
#include "engine/engine.h"
#include "engine/files/files.h"
#include "engine/graphics/screen.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string_view>
#include <thread>
#include <vector>

namespace {

constexpr double FRAME = 1.0 / 60;
constexpr int LEVELS = 20;
// The most groups that play() clears in one level.
constexpr int TAPS = 6;
constexpr int INTRO = 4 * 60; // frames
constexpr int FULL_BOARD = 111;
constexpr int MAPS = 20;

// One level to visit: enter() sets the folder in the game mode and then opens the design by its
// number.
struct Stop {
    std::string folder;
    int design;
};

std::vector<Stop> listDesigns(const std::string& folder) {
    std::vector<Stop> designs;
    // The number at the start of a file name is the design, so "12.json" gives 12. Names that
    // don't start with a number give 0 and are left out.
    for (const std::string& file : engine().files.list(folder))
        if (const int design = std::atoi(file.c_str()))
            designs.push_back({folder, design});
    std::ranges::sort(designs, {}, &Stop::design);
    // Keeps the lowest numbers. The minimum prevents a short list from being filled up with empty
    // stops.
    designs.resize(std::min<size_t>(designs.size(), LEVELS));
    return designs;
}

// Plays the running game scene frame by frame and remembers the slowest frame until tellWorstFrame
// reports it and starts again from zero.
struct Player {
    double worstFrame = 0;
    bool isDrawing = true;

    double frame(bool isWaiting = true) { // in milliseconds
        const double start = threadMilliseconds();
        engine().advance(FRAME);
        if (isDrawing)
            engine().screen.draw();
        // Taken before the wait below, so that reading back from the graphics card isn't counted
        // as part of the frame.
        const double cost = threadMilliseconds() - start;
        if (isDrawing && isWaiting)
            waitForCard();
        worstFrame = std::max(worstFrame, cost);
        return cost;
    }
    void frames(int count) {
        for (int i = 0; i < count; ++i)
            frame();
    }
    // The two are measured in turns, so that both are disturbed in the same way. Neither waits for the
    // graphics card: a driver that draws in software would have to wake its threads again for every four
    // large textures.
    double compareWithBareBoard() {
        const NodePtr display = scene().display->node().shared_from_this();
        const auto aside = std::make_shared<Node>();
        // A copy of the list, because the loop below changes the children of the display. It also
        // keeps their order for when they are put back.
        std::vector<NodePtr> around = display->children();
        std::erase_if(
            around, [](const NodePtr& part) { return part->name == "world" || part->name == "background"; });
        std::vector<double> full, bare;
        // Bare comes first and full second in each turn, so the display is complete again at the
        // end. Each side collects 900 frames, of which undisturbed takes the one at index 90.
        for (int turn = 0; turn < 30; ++turn)
            for (const bool isBare : {true, false}) {
                for (const NodePtr& part : around)
                    part->changeParent(isBare ? *aside : *display);
                // Two frames that are not recorded, so that the work caused by moving the parts
                // falls into neither list.
                frames(2);
                for (int i = 0; i < 30; ++i)
                    (isBare ? bare : full).push_back(frame(false));
            }
        return undisturbed(full) / undisturbed(bare);
    }

    void tellWorstFrame(std::string_view when) {
        std::printf("  %-8.*s %6.2f ms\n", static_cast<int>(when.size()), when.data(),
                    std::exchange(worstFrame, 0));
    }

    static GameScene& scene() { return *GameScene::running(); }
    // The scene is ready when its state machine accepts the clearing of a group, which also means
    // that loading and earlier moves are over.
    static bool isReady() { return scene().gameFsm->takes("event_clear_element"); }

    void enter(const Stop& stop) {
        gameMode().levelFolder = stop.folder;
        const double start = threadMilliseconds();
        openGameScene(makeDesignArgs(stop.design));
        // Opening happens outside frame(), so its cost has to be added to the worst frame by hand.
        worstFrame = std::max(worstFrame, threadMilliseconds() - start); // all in the frame of a tap
        waitUntilReady();
    }
    void waitUntilReady() {
        // Has no limit of its own: it ends only when the level accepts a move. The sleep lies
        // outside the measured part of a frame.
        while (!isReady()) {
            frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(2)); // other threads are loading
        }
    }

    void play() {
        for (int tap = 0; tap < TAPS && isReady(); ++tap) {
            LevelModel& model = scene().attempt->level().getModel();
            const auto& cells = model.grids.all();
            // Takes the first cell whose group can be cleared. If there is none, the level is left
            // as it is.
            const auto group = std::ranges::find_if(
                cells, [&](const ElementGrid& cell) { return bool(model.testClear(cell.getGrid())); });
            if (group == cells.end())
                return;
            scene().guideClear(group->getGrid());
            // Waits for the move to finish, for at most 3600 frames, which is a minute of game
            // time. A lost or won level never becomes ready again, so those states end the wait
            // too.
            for (int i = 0; i < 60 * 60 && !isReady() && scene().gameFsm->getStateName() != "lose" &&
                            scene().gameFsm->getStateName() != "winNormal";
                 ++i)
                frame();
        }
    }
};

// Each level offers one group for a bomb, in a colour that it draws for nothing else.
void measureFirstBombs(Player& player) {
    const std::filesystem::path folder = std::filesystem::absolute("build/bench/bombs");
    std::filesystem::create_directories(folder);
    std::puts("The first bomb");
    for (const auto& color : enumKeys<ElementColor>) {
        // Only the values below NONE are tried.
        if (color.value >= ElementColor::NONE)
            continue;
        const bool isRed = color.value == ElementColor::RED;
        const int id = static_cast<int>(color.value);
        // The two filling colours avoid the tested one: red gets green and blue, blue gets red and
        // green, and any other gets red and blue. The goal of 90 pieces is far more than the row
        // of five, so that clearing it doesn't win the level. The stream is a temporary, so the
        // file is closed before enter() opens the level.
        std::ofstream(folder / (std::to_string(id) + ".json")) << fmt::format(
            R"({{"id": {}, "size": [5, 5], "steps": 20, "stars": [1000, 2000, 3000], "colors": ["{}", "{}"],
                 "goals": [{{"type": "JEWEL", "color": "{}", "num": 90}}],
                 "legend": {{"x": [{{"type": "JEWEL", "color": "{}"}}]}},
                 "board": ["x x x x x", ". . . . .", ". . . . .", ". . . . .", ". . . . ."]}})",
            id, isRed ? "GREEN" : "RED", color.value == ElementColor::BLUE ? "GREEN" : "BLUE", color.key,
            color.key);
        player.enter({folder, id});
        player.frames(INTRO);
        // Forgets loading and the intro, so that the two seconds after the tap are measured alone.
        player.worstFrame = 0;
        Player::scene().guideClear({1, 1});
        player.frames(2 * 60);
        player.tellWorstFrame(color.key);
    }
}

} // namespace

int main() {
    // Comes before the engine exists, so that its memory is already taken from the reserve.
    holdMemory();
    Engine machine({.screen = ScreenKind::HIDDEN, .writableFolder = "build/bench"});
    machine.log.setSink([](std::string_view) {});
    Game quorvella;
    models().initFromDisk("");
    // Otherwise the tutorial could step in while levels are played automatically.
    gameMode().guideEnabled = false;
    // Up to 20 levels of the game, followed by up to 20 test boards.
    std::vector<Stop> levels = listDesigns("levels");
    std::ranges::copy(listDesigns(std::filesystem::absolute("tests/app/game/showBoards")),
                      std::back_inserter(levels));

    loadCommonPictures();
    Player player;
    player.enter(levels.front());
    std::puts("Worst frames");
    player.tellWorstFrame("loading");
    player.frames(INTRO);
    player.tellWorstFrame("opening");
    player.play();
    player.tellWorstFrame("playing");

    measureFirstBombs(player);

    // Entered afresh, since the boards for the bombs have only 25 cells.
    player.enter({"levels", FULL_BOARD});
    player.frames(INTRO);
    std::printf("A frame costs %.2f times one of the bare board\n", player.compareWithBareBoard());

    GameScene& scene = Player::scene();
    double slowest = 0;
    for (int i = 0; i < 10; ++i) {
        // Only the call itself is timed. The 30 frames after it let the new start run a little
        // before the next one.
        const double start = threadMilliseconds();
        scene.launchGame(scene.args);
        slowest = std::max(slowest, threadMilliseconds() - start);
        player.frames(30);
    }
    std::printf("A new start in place: %.2f ms\n", slowest);

    // The tutorial highlights a full board. The first frame shows it.
    const GuideStep everything{.highLights = {{.type = HighLightType::HIGH_LIGHT_TERRAIN}},
                               .panel = {.path = "ui/guide/water.csb"}};
    // Loaded ahead, with the intro frames below giving it time to finish, so that reading files
    // doesn't count as lighting the board.
    LoadResourcesAsync loading;
    addGuideFiles(loading);
    loading.addPlist("gameEffect/liuShui/liuShui.plist"); // a level with water has loaded it
    loading.start();
    // The second pass shows what remains once the work of first use is done.
    for (const char* const time : {"first", "second"}) {
        player.frames(INTRO);
        const double start = threadMilliseconds();
        GuideLayer::start(scene, 0, {everything}, {});
        // Advanced directly instead of through frame(), so the time covers building the highlight
        // and one step, but no drawing.
        engine().advance(FRAME);
        std::printf("Lighting the board, %s time: %.2f ms\n", time, threadMilliseconds() - start);
        hideGuide();
    }

    player.isDrawing = false; // drawing all of them would take minutes
    double before = 0;
    for (int tour = 1; tour <= 3; ++tour) {
        for (const Stop& level : levels) {
            player.enter(level);
            player.play();
        }
        // Measured at the same point of each tour, with the same last level still open, so that
        // the numbers can be compared. The first difference is the whole amount, because `before`
        // starts at 0; growth shows in the second and third.
        const double now = allocatedMegabytes();
        std::printf("Memory after tour %d of %zu levels: %.1f MB (%+.1f)\n", tour, levels.size(), now,
                    now - before);
        before = now;
    }

    // The tours ended in the folder of the test boards, so the folder of the game has to be set
    // again.
    gameMode().levelFolder = "levels";
    openGameScene(makeInfiniteArgs());
    before = 0;
    for (int tour = 1; tour <= 3; ++tour) {
        for (int map = 0; map < MAPS; ++map) {
            // The state machine is pushed into the next map by hand, which must wait until the
            // current one has finished loading.
            player.waitUntilReady();
            dispatch(Player::scene().gameInputFsm, "event_click_element");
            launchFsm(Player::scene().gameFsm, gameDefine(), Player::scene(), "changeInfiniteLevel");
        }
        // The last map has to be complete too, or the tours would be measured at different stages
        // of loading.
        player.waitUntilReady();
        const double now = allocatedMegabytes();
        std::printf("Memory after %d maps: %.1f MB (%+.1f)\n", tour * MAPS, now, now - before);
        before = now;
    }
}
