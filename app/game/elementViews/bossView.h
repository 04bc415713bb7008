// The boss. His picture shows his state, and a bar shows how many hits he can still take. When he does
// something, that animation replaces the picture for a moment.
#pragma once

#include "app/game/elementViews/entityView.h"

class Label;
class PercentBar;

class BossView final : public EntityView {
public:
    BossView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;
    void update(const EntityPtr& newEntity) override;
    // Shows how the boss throws something.
    void cast();

private:
    void showState(int newState);
    void showHp(const EntityStatus& status);
    void act(std::string_view animation, Callback then = {});

    Node* body;
    Node* actionNode;
    PercentBar* hpBar;
    Label* hpText;
    int state = 0; // the state that is shown
};
