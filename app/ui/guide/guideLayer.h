// Plays the steps of one guide above a scene. The screen goes dark, the important parts are lifted above the
// dark, a panel explains what to do, and a finger points. Nothing else gets touches meanwhile.
//
// The layer is a child of the scene, so the guide ends with the scene.
#pragma once

#include "app/config/guideConfig.h"
#include "engine/stage/node.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

class RunningLevel;
class SceneBase;

class GuideLayer final : public Node {
public:
    // `guideNumber` is the guide's place in the list. The log uses it.
    static void start(SceneBase& scene, int guideNumber, std::vector<GuideStep> steps,
                      std::function<void()> callback);
    // The guide that plays above the current scene, or null.
    static GuideLayer* playing();

    GuideLayer(SceneBase& ownScene, int guideNumber, std::vector<GuideStep> guideSteps,
               std::function<void()> onEnd);

    // Ends the guide at once, without calling `callback`.
    void hide();

    const int number;
    const GuideStep& step() const { return steps[current]; }
    // A point where a tap leads to the next step: the finger's, if there is one. Empty while taps are
    // ignored.
    std::optional<Vec2> placeToTap() const;

private:
    struct Lifted {
        NodePtr node;
        std::weak_ptr<Node> parent;
        Vec2 position; // in its parent
        Vec2 liftedTo; // in this layer
        double factor; // scales the node, so that it keeps its size on the screen
    };
    struct ClickArea {
        NodePtr node;
        Rect rect; // the area to tap, from the node's place on the screen
    };

    void play(size_t next);
    void end();

    void lift(const HighLight& highLight);
    void liftNode(Node* node, const HighLight& highLight, bool isClickable);
    void putBack();
    void showFinger(const GuideStep::Finger& finger);
    void appear(Node* part);

    void listen();
    void goOn(); // from a step that waits, not for a tap
    // Returns whether the guide keeps this touch.
    bool takeTouch(Vec2 point);
    std::vector<Rect> findTriggers() const; // areas of the screen where a tap leads on
    void act(const GuideStep& step);
    void resumePlay();
    void useProp(RunningLevel& level, const UseProp& use);

    SceneBase& scene; // holds this layer
    const std::vector<GuideStep> steps;
    const std::function<void()> callback;

    size_t current = 0;
    std::vector<Lifted> lifted;
    std::vector<ClickArea> clickAreas;
    std::optional<Vec2> fingertip;
    bool isReady = false; // the step has appeared, and taps count
    Timer waiting;        // runs while a step leads on by itself
};
