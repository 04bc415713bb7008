// The boss. One sees in which of his states he is, and how many hits he still takes; what he does plays in
// place of that for a moment.
#pragma once

#include "app/game/elementViews/entityView.h"

class Label;
class PercentBar;

class BossView final : public EntityView {
public:
    BossView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;
    void update(const EntityPtr& newEntity) override;
    // Throws something.
    void cast();

private:
    void showState(int newState);
    void showHp(const EntityStatus& status);
    void act(std::string_view animation, Callback then = {});

    Node* body;
    Node* actionNode;
    PercentBar* hpBar;
    Label* hpText;
    int state = 0; // as shown
};
