// A scene is the root of a tree that fills the screen. The stage runs the topmost scene.
#pragma once

#include "engine/stage/node.h"

class Scene : public Node {
public:
    static constexpr Size SIZE{720, 1280};

    Scene() : Node(SIZE) {}
    ~Scene() override;

private:
    friend class Node;
    friend class Stage;

    void advance(double seconds);
    template <typename Step>
    void forEachLiving(Step step);

    // The nodes of this scene that have actions, timers or listeners. While they are being advanced, removed
    // ones leave empty places.
    std::vector<Node*> living;
    int advancing = 0;
};

using ScenePtr = std::shared_ptr<Scene>;

class Stage {
public:
    explicit Stage(Touches& stageTouches) : touches(stageTouches) {}
    ~Stage();

    // Replaces the topmost scene, which ends at once.
    void replace(ScenePtr scene);
    // Shows the scene above the running one, which pauses without any notice. Current touches are cancelled.
    void push(ScenePtr scene);
    void pop();
    Scene* running() const { return scenes.empty() ? nullptr : scenes.back().get(); }

    void advance(double seconds);
    void draw(Canvas& canvas) const;

private:
    Touches& touches;
    std::vector<ScenePtr> scenes;
};
