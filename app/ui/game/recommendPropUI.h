// Offers the bomb maker to a player who keeps failing a level. Accepting it starts the level at once.
#pragma once

#include "app/attempt/gameArgs.h"
#include "app/screens/uiBase.h"

class RecommendPropUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.game.recommendPropUI";
    static constexpr auto assetName = "ui/enterLevel/recommendProp.csb";
    struct Arguments {
        GameArgsPtr args;
    };

    explicit RecommendPropUI(const Arguments& arguments) : args(arguments.args) {}
    void onCreated() override;
    void refresh() override;

private:
    const GameArgsPtr args;
};
