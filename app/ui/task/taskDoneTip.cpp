#include "app/ui/task/taskDoneTip.h"

#include "app/config/taskConfig.h"
#include "engine/engine.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

void showTaskDoneTip(Node& display, const TaskRow& task) {
    constexpr auto LAYOUT = "ui/task/taskDoneTipUi.csb";
    constexpr int ABOVE_ALL = 1024;
    Node* const tip = display.add(engine().layouts.make(LAYOUT), ABOVE_ALL);
    tip->setPosition({Scene::SIZE.width / 2, Scene::SIZE.height});
    part<Label>(*tip, "layer/desc").setText(task.desc());
    ClipPlayer(*tip, LAYOUT).play(ClipPlayer::WHOLE, [tip] { tip->removeFromParent(); });
}
