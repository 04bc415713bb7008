#include "app/ui/game/enterLevelCommand.h"

#include "app/config/levelConfig.h"
#include "app/scenes/game/levelBoard.h"
#include "app/ui/game/enterLevelUI.h"
#include "app/ui/uiManager.h"

void enterLevelCommand::exec(const GameArgsPtr& args, bool hideOld) {
    if (hasDesign(args->enterArgs.levelId))
        uiManager().pushUi<EnterLevelUI>({args}, {.hideOld = hideOld});
}

bool hasDesign(int levelId) {
    const LevelRow* const row = levelConfig().getRow(levelId);
    if (row && readDesign(row->fileId))
        return true;
    logLine("Level " + std::to_string(levelId) + " can't be played");
    return false;
}
