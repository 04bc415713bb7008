#include "app/scenes/game/levelEntrance.h"

#include "app/config/levelConfig.h"
#include "app/game.h"
#include "app/game/boardPreload.h"
#include "app/game/goalIcon.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/sceneManager.h"
#include "app/sound/sound.h"
#include "app/utils/animationUtils.h"
#include "app/utils/loadResourcesAsync.h"

LevelEntrance::LevelEntrance() = default;

LevelEntrance::~LevelEntrance() = default;

void LevelEntrance::enter(int levelId) {
    const LevelRow* const row = levelConfig().getRow(levelId);
    load(levelId, row ? row->fileId : 0);
}

void LevelEntrance::load(int levelId, int fileId) {
    loading = std::make_unique<LoadResourcesAsync>();
    const std::shared_ptr<const LevelDesign> design = GameScene::readDesign(fileId);
    loading->addImages({"ui/game/gameBkg.jpg", "ui/common/panelLevel.png", "ui/common/fieldSquareBlue.png"});
    loading->addPlist("ui/common/common.plist");
    if (design) {
        for (const GoalSpec& goal : design->goals)
            loading->addImage(std::string(goalIcon(goal)));
        addBoardFiles(*design, *loading);
    }
    sound().preloadEffect();
    loading->setFinishListener([levelId, fileId, design] {
        if (design)
            animationUtils().loadAnimation(*design, false);
        GameScene::Arguments arguments;
        arguments.isForceReenter = true;
        arguments.levelId = levelId;
        arguments.fileId = fileId;
        sceneManager().openScene<GameScene>(arguments);
    });
    loading->start();
}
