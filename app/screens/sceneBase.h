// One whole screen of the game. A scene class derives from this, adds its content to `rootView` and lives
// until the scene manager opens the next one. All that it started ends with it.
#pragma once

#include "app/screens/life.h"
#include "engine/stage/scene.h"

// Every scene can be opened with these. A scene's own `Arguments` derive from this struct.
struct SceneArguments {
    bool isForceReenter = false; // open a new scene even when one of this class is already open
};

class SceneBase {
public:
    // Shows the new scene's stage at once.
    SceneBase();
    virtual ~SceneBase();
    SceneBase(const SceneBase&) = delete;

    // The content and all windows go under this node.
    const NodePtr rootView = std::make_shared<Node>(Scene::SIZE);
    // Lies above the content, so that its listeners get each touch first.
    const NodePtr touchLayer = std::make_shared<Node>(Scene::SIZE);

    // Called once, before the scene's own `onOpened`.
    void onCreated();
    // Called when another scene takes over. An override calls this one first.
    virtual void onDestroyed();
    virtual void onSleep() {} // the app went to the background
    virtual void onWake() {}  // called in the first frame after the app came back
    // Returns whether the scene has handled the back key, for example by pausing the level.
    virtual bool onBackKey() { return false; }

    Life life{"，但场景已经关闭"};

    // Keeps every touch from the content and the windows.
    void disableTouchScene();
    void enableTouchScene();
    bool isTouchDisabled() const { return touchBlock.isListening(); }

    // For whatever would be cut short if the scene opened anew: that waits as long as any of these exists.
    [[nodiscard]] std::shared_ptr<void> stay();
    bool isStaying() const { return !staying.expired(); }

    bool isDestroyed() const { return destroyed; }

private:
    std::shared_ptr<Scene> stageScene = std::make_shared<Scene>();
    TouchListening touchBlock;
    std::weak_ptr<void> staying;
    Connection toForeground;
    Connection toBackground;
    bool destroyed = false;
};
