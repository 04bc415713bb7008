// A belt: a piece of it in each of its cells, with arrows that tell where it runs. Once a round it carries
// all that lies on it on by one cell.
#pragma once

#include "app/game/elementViews/entityView.h"
#include "engine/graphics/frameAnimation.h"

#include <vector>

class Sprite;
struct ConveyorMove;

class ConveyorView final : public EntityView {
public:
    ConveyorView(LevelView& board, const EntityPtr& shown);

    void playChange(const UpdateEntity& change, Callback done) override;

private:
    struct Slats {
        Sprite* picture;
        FrameAnimationPtr sliding;
    };
    void addPiece(GridPos grid, Direction in, Direction out);
    void addEnd(GridPos grid, Direction side);
    // A copy leaves at the belt's one end while the view itself comes in at the other. Answers the gate that
    // holds it until the turn is over.
    Node* carryRound(const ConveyorMove& move, EntityView& view);

    std::vector<Slats> slats;
};
