#include "engine/stage/scene.h"

#include "base/errors.h"
#include "engine/stage/displayList.h"

#include <algorithm>

Scene::~Scene() {
    removeChildren(); // done here, while `living` still exists
}

template <typename Step>
void Scene::forEachLiving(Step step) {
    ++advancing;
    for (size_t i = 0, count = living.size(); i < count; ++i) {
        if (!living[i])
            continue;
        const NodePtr kept = living[i]->shared_from_this(); // a callback may remove the node
        step(*kept);
    }
    if (--advancing == 0)
        std::erase(living, nullptr);
}

void Scene::advance(double seconds) {
    forEachLiving([seconds](Node& node) { node.advanceTimers(seconds); });
    forEachLiving([seconds](Node& node) { node.advanceActions(seconds); });
}

Stage::~Stage() {
    while (!scenes.empty())
        pop();
}

void Stage::replace(ScenePtr scene) {
    const size_t below = std::max<size_t>(scenes.size(), 1) - 1;
    while (scenes.size() > below) // needs several rounds if a notice about leaving shows another scene
        pop();
    push(std::move(scene));
}

void Stage::push(ScenePtr scene) {
    require(scene && !scene->isOnStage() && !scene->parent(), "A scene can be shown once at a time");
    touches.cancelAll();
    scenes.push_back(scene);
    scene->enter(*scene);
}

void Stage::pop() {
    require(!scenes.empty(), "No scene is running");
    const ScenePtr scene = scenes.back();
    scenes.pop_back();
    scene->leave();
    scene->endLife();
}

void Stage::advance(double seconds) {
    if (scenes.empty())
        return;
    const ScenePtr scene = scenes.back(); // a callback may replace it
    scene->advance(seconds);
}

void Stage::draw(Canvas& canvas) const {
    if (!scenes.empty())
        DisplayList(*scenes.back()).draw(canvas);
}
