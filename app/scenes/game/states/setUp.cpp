// Loads a level, sets it up, and clears it away.
#include "app/game/readDesign.h"
#include "app/scenes/game/states/gameStates.h"

#include "app/boot/gameMode.h"
#include "app/config/infiniteModeConfig.h"
#include "app/config/levelConfig.h"
#include "app/event/eventBus.h"
#include "app/game/animationUtils.h"
#include "app/game/boardPreload.h"
#include "app/game/goalIcon.h"
#include "app/models/account/playerInfo.h"
#include "app/models/reports/newPlayerLogger.h"
#include "app/scenes/game/chickenView.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/game/play/targetIntro.h"
#include "app/scenes/game/voyage.h"
#include "app/scenes/main/mainScene.h"
#include "app/screens/sceneManager.h"
#include "app/screens/utils.h"
#include "app/sound/sound.h"
#include "app/ui/guide/guidePanel.h"
#include "app/utils/commonUtil.h"
#include "app/utils/loadResourcesAsync.h"

namespace {

constexpr double FIRST_ROUND_AFTER = 0.3;
constexpr double EXPLANATION = 1.5; // seconds to read why there is no level

int designOf(const EnterArgs& level) {
    if (level.designId != 0)
        return level.designId;
    const LevelRow* const row = levelConfig().getRow(level.levelId);
    return row ? row->fileId : 0;
}

std::string numberOf(int levelId) {
    return levelId >= HIDE_LEVEL_ID_START ? "???" : std::to_string(levelId);
}

} // namespace

// ---- loadResource ----

void LoadResource::enter(const std::any& gameArgs) {
    GameScene& level = scene();
    level.args = std::any_cast<GameArgsPtr>(gameArgs);
    level.levelId = level.args->enterArgs.levelId;
    level.isInfiniteMode = level.args->mode == PlayMode::INFINITE;
    if (level.levelId != 0)
        playerInfo().setCurrentLevelId(level.levelId);
    loading.emplace(level.levelId);
    loading->show(*level.rootView);

    std::vector<std::vector<int>> groups{{designOf(level.args->enterArgs)}};
    if (level.isInfiniteMode) {
        const auto& chosen = level.args->enterArgs.infiniteModeConfig;
        level.infiniteModeConfig = chosen && !gameMode().debug ? chosen : infiniteModeConfig();
        groups = level.infiniteModeConfig->levels;
    }
    // The first map is drawn from the first group, so all of its maps are loaded; or from the next one, if
    // none of them can be read. Later maps are loaded during the run.
    std::map<int, std::shared_ptr<const LevelDesign>> designs;
    for (auto group = groups.begin(); designs.empty() && group != groups.end(); ++group)
        for (const int id : *group)
            if (const auto design = level.isInfiniteMode ? readMap(id) : readDesign(id))
                designs.emplace(id, design);
    if (designs.empty())
        return giveUp();
    level.pictures = std::make_unique<LoadResourcesAsync>();
    LoadResourcesAsync& loader = *level.pictures;
    // The display is built within one frame, so its pictures are loaded before. They come first because
    // pictures that are loaded together mostly share a texture.
    loader.addPlists({"ui/common/common.plist", "ui/game/Plist.plist", "ui/game/star/plist_star.plist",
                      "armatures/xiaoji/xiaoji.plist", "icon/item/item.plist"});
    loader.addImages({"ui/common/panelLevel.png", "ui/game/signTemp.png", "icon/target/score.png"});
    for (const auto& [id, design] : designs) {
        for (const GoalSpec& goal : design->goals)
            loader.addImage(std::string(goalIcon(goal)));
        addBoardFiles(*design, loader);
    }
    GuideCondition firstRound = level.guideCondition(1);
    firstRound.levelMapId = designs.begin()->first;
    if (hasGuideInGame(firstRound))
        addGuideFiles(loader);
    if (level.isInfiniteMode) {
        loader.addImages({"ui/game/infinite/sea.jpg", "ui/game/infinite/panel.png"});
    } else {
        // The pictures for the end are loaded now, so that the end needs no pause.
        loader.addImages(
            {"ui/game/gameBkg.jpg", "skeletons/jieshuye/bg4.jpg", "skeletons/jieshuye/dusk.png"});
        loader.addPlists({"skeletons/jieshuye/jieshuye.plist", "gameEffect/win/win.plist"});
        loader.addArmature("armatures/xiaoji/xiaoji3.ExportJson");
    }
    sound().preloadEffect();
    loader.setFinishListener(whileHere([this, &level, designs] {
        for (const auto& [id, design] : designs)
            animationUtils().loadAnimation(*design, level.isInfiniteMode);
        level.display = std::make_unique<LevelDisplay>(level.displayPlace, level.isInfiniteMode);
        if (level.isInfiniteMode)
            level.voyage = std::make_unique<Voyage>(*level.display);
        for (int slot = 0; slot < NUM_ITEM_SLOTS; ++slot)
            level.display->button(itemSlotRules()[slot].button).tag = highLightTag::PROP_CHONGPAI + slot;
        level.comboCounter = std::make_unique<ComboCounter>(level.display->node());
        loading->hide();
        newPlayerLogger().logByName("game_loading_" + std::to_string(level.levelId) + "_after");
        fsm().dispatch(level.isInfiniteMode ? "event_infinite" : "event_normal", {});
    }));
    loader.start();
    newPlayerLogger().logByName("game_loading_" + std::to_string(level.levelId) + "_before");
}

// Tells the player that the level can't be loaded, and returns to the home screen. The log says why.
void LoadResource::giveUp() {
    showTextTip(getStr("level_missing"));
    gameMode().firstDesign = 0;
    scene().life.delayCall(EXPLANATION, [] { sceneManager().openScene<MainScene>({}); });
}

// ---- initNormal ----

void InitNormal::enter(const std::any&) {
    GameScene& level = scene();
    level.initModel();
    level.display->reset();
    const int designId = designOf(level.args->enterArgs);
    auto board = level.createLevelData(designId);
    if (!board)
        level.attempt.reset(); // an attempt without a board would fail again and again
    require(board != nullptr, "The level has lost its design");
    attempt().beginLevel(designId, std::move(board));

    const PlayStats& stats = attempt().stats();
    LevelDisplay& display = *level.display;
    updateItemCount(level);
    display.setStars(stats.star);
    display.updateLimitStep(attempt().remainRound());
    display.setLevelName(level.levelId != 0 ? numberOf(level.levelId) : std::to_string(designId),
                         levelConfig().nameOf(designId));
    display.setGoals(stats.goals);
    attempt().level().getView().setOpacity(0);
    attempt().level().getView().run(fadeIn(0.3));
    if (!level.chicken)
        level.chicken = display.node().add(std::make_shared<ChickenView>(level.life));
    eventBus().dispatch(eventType::init_normal);
    complete();
}

// ---- showLevelTarget ----

void ShowLevelTarget::enter(const std::any&) {
    GameScene& level = scene();
    const auto& props = level.args->enterArgs.selectedProps;
    const bool waits = props[MORE_STEPS_PROP].isSelected || props[BOMB_PROP].isSelected ||
                       hasGuideInGame(level.guideCondition(1));
    level.initView();
    attempt().targetIntro = std::make_unique<TargetIntro>(level, whileHere([this] { complete(); }));
    if (!waits)
        level.display->flights().later(FIRST_ROUND_AFTER, whileHere([this] { complete(); }));
}

// ---- exit ----

void Exit::enter(const std::any&) {
    scene().attempt.reset();
    scene().display->reset();
}
