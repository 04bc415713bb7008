// A vine that grows up behind the pieces, segment by segment, from a root that may stand below the board.
// Near the top its head looms over the board.
//
// The rules change its length faster than it grows. It makes one movement at a time, towards the length of
// now.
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

    // Poison climbs up the vine, once that has its length. Calls back when it is at the top.
    void pollute(Callback done);
    // As it is drawn; it may still grow or shrink.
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

    std::vector<Segment> segments; // the root first
    int length = 0;                // that it is on its way to
    bool isArriveTop = false;
    bool isCloseTop = false;
    bool isMoving = false;
    Callback polluted; // while somebody waits for it
    std::vector<Sprite*> poisons;
    NodePtr head;
};
