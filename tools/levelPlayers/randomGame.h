// Plays a level at random: taps, and sometimes an item. Whatever happens to a board, it must come to rest,
// and all commands for the view must end.
#pragma once

#include "app/game/model/headlessPlayer.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"
#include "base/errors.h"

#include <memory>

// Throws std::logic_error when two pieces of the same layer share a cell of a board at rest.
void requireOnePieceInALayer(const ElementGrids& grids);

class RandomGame {
public:
    // The player may have found the level's gold leaves before.
    RandomGame(const std::shared_ptr<const LevelDesign>& design, unsigned seed, bool hasFoundLeaves = false);

    LevelModel& model() { return controler.getModel(); }

    // Plays one move. This function and the following ones throw std::logic_error when something is wrong.
    void play();
    // Plays this number of moves, or fewer when the board is dead or the exit is open. Then plays the bonus
    // for a win, and clears the board twice as on a reward map. Checks that no cell stays empty that could be
    // filled.
    void playThrough(int moves);

    // Uses an item. It must call back when it has finished.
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
