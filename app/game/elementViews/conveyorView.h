// A belt, with a piece in each of its cells and arrows that show its direction. After each round, it moves
// everything on it by one cell.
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
    // Moves an element from the belt's end to its start: a copy leaves at the end, while the view itself
    // comes in at the start. Returns the node that clips the view until the move is over.
    Node* carryRound(const ConveyorMove& move, EntityView& view);

    std::vector<Slats> slats;
};
