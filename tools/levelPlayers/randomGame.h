// A level played without a plan: taps, and an item now and then. Whatever is done to a board, it must come to
// rest, and the view must have nothing left to play.
#pragma once

#include "app/game/model/headlessPlayer.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"
#include "base/errors.h"

#include <memory>

class RandomGame {
public:
    RandomGame(const std::shared_ptr<const LevelDesign>& design, unsigned seed);

    LevelModel& model() { return controler.getModel(); }

    // One move. This and all that follows throw std::logic_error when something goes wrong.
    void play();
    // So many moves, or fewer when the board is dead or its exit open; then the bonus of a win, and two
    // passes of a reward map. No cell may stay empty that something could fill.
    void playThrough(int moves);

    // An item, which calls back when it is through.
    template <typename... Parameters, typename... Arguments>
    void use(void (LevelControler::*item)(Parameters...), const Arguments&... arguments) {
        bool isThrough = false;
        (controler.*item)(arguments..., [&isThrough] { isThrough = true; });
        require(isThrough && player.isIdle(), "An item never ends");
    }

    RepeatableEnvironment environment;
    HeadlessPlayer player;
    LevelControler controler;

private:
    void expectSettled();
    void expectNoComplaint() const;
    GridPos pickGrid();
    void playItem();
};
