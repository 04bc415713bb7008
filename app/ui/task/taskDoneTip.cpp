/*
 * Plays the tips for completed tasks one at a time, using the scene's root node itself as the
 * queue. Waiting tips are children with a shared name, and a tip that finishes removes itself and
 * starts another one found by that name.
 */
#include "app/ui/task/taskDoneTip.h"

#include "app/config/taskConfig.h"
#include "app/screens/sceneManager.h"
#include "app/screens/utils.h"
#include "engine/engine.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

namespace {

constexpr auto LAYOUT = "ui/task/taskDoneTipUi.csb";
constexpr auto NAME = "taskDoneTip";

void play(Node& tip) {
    ClipPlayer(tip, LAYOUT).play(ClipPlayer::WHOLE, [&tip] {
        // The parent must be fetched before the removal, since the tip can't be used afterwards.
        const Node& root = *tip.parent();
        tip.removeFromParent();
        if (Node* const next = root.child(NAME))
            play(*next);
    });
}

} // namespace

void showTaskDoneTip(const TaskRow& task) {
    Node& root = *sceneManager().getCurrentScene()->rootView;
    // Must be checked before the new tip is added, or it would find itself and never start.
    const bool isFirst = !root.child(NAME);
    Node* const tip = root.add(engine().layouts.make(LAYOUT), maxLocalZOrder);
    tip->name = NAME;
    tip->setPosition({Scene::SIZE.width / 2, Scene::SIZE.height});
    part<Label>(*tip, "layer/desc").setText(task.desc());
    if (isFirst)
        play(*tip);
}
