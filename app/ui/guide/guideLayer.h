// Plays the steps of one guide over a scene: the screen goes dark, what matters is lifted above the dark, a
// panel shows what to do, and a finger points. Meanwhile nothing else takes touches.
//
// The layer belongs to the scene, and so does the guide: it ends with it.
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
    // `guideNumber` is the guide's place in the list, by which the log knows it.
    static void start(SceneBase& scene, int guideNumber, std::vector<GuideStep> steps,
                      std::function<void()> callback);
    // The one that plays over the scene of now, or null.
    static GuideLayer* playing();

    GuideLayer(SceneBase& ownScene, int guideNumber, std::vector<GuideStep> guideSteps,
               std::function<void()> onEnd);

    // Leaves the screen at once. Nobody hears of it.
    void hide();

    const int number;
    const GuideStep& step() const { return steps[current]; }
    // Where the finger points, or another point that leads on; nothing while no tap counts.
    std::optional<Vec2> placeToTap() const;

private:
    struct Lifted {
        NodePtr node;
        std::weak_ptr<Node> parent;
        Vec2 position; // there
        Vec2 liftedTo; // here
        double factor; // by which its scale has grown, so that it keeps its size
    };
    struct ClickArea {
        NodePtr node;
        Rect rect; // from the node's place on the screen
    };

    void play(size_t next);
    void end();

    void lift(const HighLight& highLight);
    void liftNode(Node* node, const HighLight& highLight, bool isClickable);
    void putBack();
    void showFinger(const GuideStep::Finger& finger);

    void listen();
    // Answers whether the touch that begins there ends here.
    bool takeTouch(Vec2 point);
    std::vector<Rect> findTriggers() const; // on the screen
    void act(const GuideStep& step);
    void resumePlay();
    void useProp(RunningLevel& level, const UseProp& use);

    SceneBase& scene; // which holds this layer
    const std::vector<GuideStep> steps;
    const std::function<void()> callback;

    size_t current = 0;
    std::vector<Lifted> lifted;
    std::vector<ClickArea> clickAreas;
    std::optional<Vec2> fingertip;
    bool isReady = false; // the step has come in, and a tap in the right place counts
};
