// A windmill. Each hit gives one of its blades a colour.
#pragma once

#include "app/game/elementViews/entityView.h"

class WindMillView final : public EntityView {
public:
    WindMillView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;
    void update(const EntityPtr& newEntity) override;

private:
    void showBlades(const EntityStatus& status);

    Node* leafs;
};
