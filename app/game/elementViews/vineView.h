// A vine that grows up behind the pieces, segment by segment. Its root may be below the board. Near the top,
// its head appears above the board.
//
// The rules change the length faster than the picture can grow. So the view makes one movement at a time,
// towards the latest length.
#pragma once

#include "app/game/elementViews/entityView.h"
#include "engine/graphics/frameAnimation.h"

#include <vector>

class Sprite;

class VineView final : public EntityView {
public:
    VineView(LevelView& board, const EntityPtr& shown);

    bool isShouldClip() const override { return false; }
    void update(const EntityPtr& newEntity) override;

    // Lets poison climb up the vine, after it has reached its length. Calls back when the poison is at the
    // top.
    void pollute(Callback done);
    // The number of segments that are drawn. It may still be changing.
    int getLength() const { return static_cast<int>(segments.size()); }

protected:
    void onEnter() override { showHead(); }
    void onLeave() override;

private:
    struct Segment {
        Sprite* picture;
        FrameAnimationPtr growth;
    };

    void moveOn();
    void grow();
    void shrink();
    void poison();
    void showHead();

    std::vector<Segment> segments; // from the root to the tip
    int length = 0;                // the length to which it grows or shrinks
    bool isArriveTop = false;
    bool isCloseTop = false;
    bool isMoving = false;
    Callback polluted; // called when the poison is at the top
    std::vector<Sprite*> poisons;
    NodePtr head;
};
