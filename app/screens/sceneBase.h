// One whole screen of the game. A scene class derives from this, adds its content to `rootView` and lives
// until the scene manager opens the next one. All that it started ends with it.
#pragma once

#include "app/screens/life.h"
#include "engine/stage/scene.h"

// What every scene may be opened with; a scene's own argument record derives from it.
struct SceneArguments {
    bool isForceReenter = false; // open the scene afresh although it is the current one
};

class SceneBase {
public:
    // Makes the scene the running one at once.
    SceneBase();
    virtual ~SceneBase();
    SceneBase(const SceneBase&) = delete;

    // The content and all windows go under this node.
    const NodePtr rootView = std::make_shared<Node>(Scene::SIZE);
    // Lies above the content, so its listeners are asked first.
    const NodePtr touchLayer = std::make_shared<Node>(Scene::SIZE);

    // Called once, before the scene's own set-up.
    void onCreated();
    // Called when another scene takes over. A scene that overrides it calls this one first.
    virtual void onDestroyed();
    virtual void onSleep() {} // the app goes to the background
    virtual void onWake() {}  // the first frame after it came back
    // Answers whether the scene has dealt with the back key: paused its level, say.
    virtual bool onBackKey() { return false; }

    Life life{"，但场景已经关闭"};

    // Keeps every touch from the content and the windows.
    void disableTouchScene();
    void enableTouchScene();

    bool isDestroyed() const { return destroyed; }

private:
    std::shared_ptr<Scene> stageScene = std::make_shared<Scene>();
    TouchListening touchBlock;
    Connection toForeground;
    Connection toBackground;
    bool destroyed = false;
};
