#include "app/ui/task/taskDoneTip.h"

#include "app/config/taskConfig.h"
#include "app/scenes/sceneManager.h"
#include "app/ui/utils.h"
#include "engine/engine.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

void showTaskDoneTip(const TaskRow& task) {
    constexpr auto LAYOUT = "ui/task/taskDoneTipUi.csb";
    Node* const tip =
        sceneManager().getCurrentScene()->rootView->add(engine().layouts.make(LAYOUT), maxLocalZOrder);
    tip->setPosition({Scene::SIZE.width / 2, Scene::SIZE.height});
    part<Label>(*tip, "layer/desc").setText(task.desc());
    ClipPlayer(*tip, LAYOUT).play(ClipPlayer::WHOLE, [tip] { tip->removeFromParent(); });
}
