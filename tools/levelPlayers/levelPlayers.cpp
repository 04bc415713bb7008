/*
 * Plays whole games without a screen and reports how they ended. Play holds the real board and
 * alternates between choosing a group and clearing it, until the steps run out, the goal is
 * reached or the rules end the game. The planner chooses by copying that board to a trial board,
 * tapping there and rating what is left, so its tests don't touch the real game. On a map with
 * water, both kinds of player choose through the planner.
 */
#include "tools/levelPlayers/levelPlayers.h"

#include "app/game/elementModels/giftBox.h"
#include "app/game/model/groupSearch.h"
#include "app/game/model/headlessPlayer.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"
#include "app/game/model/water.h"
#include "tools/levelPlayers/boardRating.h"

#include <algorithm>

namespace {

// Higher than all ids on the board that is played.
constexpr int FIRST_TRIAL_ID = 1000000;

// One cell for each group that can be cleared.
GridList findTaps(const ElementGrids& grids) {
    GridList taps;
    GridMarks covered;
    for (const ElementGrid& grid : grids.all()) {
        // Skips cells of a group that is already listed, so a group of five gives one tap and not
        // five.
        if (covered[grids.indexOf(grid.getGrid())] || !isClearable(grids, grid.getGrid()))
            continue;
        taps.push_back(grid.getGrid());
        for (const GridPos member : testClear(grids, grid.getGrid()).grids)
            covered.set(grids.indexOf(member));
    }
    return taps;
}

} // namespace

// A second board for trying out moves. It has its own random numbers, since no player knows what will fall.
class Planner::TrialBoard {
public:
    TrialBoard(const LevelSetup& level, unsigned seed)
        : environment(seed),
          controler(level, environment, view) {
        // Set once and not for each trial, because chooseTap also restores boards that already
        // hold pieces from an earlier trial.
        environment.startIdsAt(FIRST_TRIAL_ID);
    }

    // The result refers to the trial controler's own model, which the next call overwrites.
    // Callers must rate or copy it before that.
    const LevelModel& tap(const LevelModel& board, GridPos grid) {
        controler.restoreModel(board);
        controler.clear(grid);
        environment.runFrames();
        return controler.getModel();
    }

private:
    // The environment and the view must stay above the controler, which gets them in its
    // constructor.
    RepeatableEnvironment environment;
    HeadlessPlayer view;
    LevelControler controler;
};

Planner::Planner(const LevelSetup& level, unsigned seed)
    : isStream(level.design->stream.has_value()),
      trial(std::make_unique<TrialBoard>(level, seed)) {}

// Defined here because the unique_ptr can only delete a TrialBoard where the class is complete.
Planner::~Planner() = default;

// Rates the board after each possible tap, then adds the best rating that one more tap can reach
// for the leading options. A tap rated -11 with a follow-up of -7 gets -18, and so beats one rated
// -10 with a follow-up of -9. The model must have at least one group to clear.
GridPos Planner::chooseTap(const LevelModel& model, size_t followed) {
    const auto rate = [this](const LevelModel& board) {
        return isStream ? rateStream(board) : rateBoard(board);
    };
    struct Option {
        GridPos tap;
        double rating;
        std::unique_ptr<LevelModel> board;
    };
    std::vector<Option> options;
    for (const GridPos tap : findTaps(model.grids)) {
        const LevelModel& board = trial->tap(model, tap);
        // The copy is needed only when a second move will be tried from this board.
        options.push_back({tap, rate(board), followed ? std::make_unique<LevelModel>(board) : nullptr});
    }
    // A stable sort keeps equal options in board order, so the same seed leads to the same choice.
    std::ranges::stable_sort(options, std::greater(), &Option::rating);
    followed = std::min(followed, options.size());
    for (size_t i = 0; i < followed; ++i) {
        // Starts with the option's own rating, which counts twice if no next tap exists or
        // improves it: -10 becomes -20.
        double best = options[i].rating;
        for (const GridPos tap : findTaps(options[i].board->grids))
            best = std::max(best, rate(trial->tap(*options[i].board, tap)));
        options[i].rating += best;
    }
    // Followed options now hold sums of two ratings, which can't be compared with the single
    // ratings of the others, so only they compete.
    const auto end = followed ? options.begin() + followed : options.end();
    return std::ranges::max_element(options.begin(), end, {}, &Option::rating)->tap;
}

namespace {

class Play {
public:
    // The planner gets the next seed. With the same one, its trial board would draw the same
    // random numbers as the real game.
    Play(PlayerKind kind, const LevelSetup& level, unsigned seed)
        : player(kind),
          isStream(level.design->stream.has_value()),
          environment(seed),
          controler(level, environment, view),
          planner(level, seed + 1),
          stepsLeft(isStream ? MAX_STREAM_MOVES : level.design->steps) {}

    PlayResult run() {
        while (stepsLeft > 0 && !isWon() && !model().isGameOver())
            tap(chooseTap());
        // The round is 1 before the first move, so round 13 means 12 moves.
        PlayResult result{.isWon = isWon(), .moves = model().stats.round - 1, .stepsLeft = stepsLeft};
        // Goals are recorded as the last move left them, before winGame plays on.
        for (const Goal& goal : model().stats.goals)
            result.goalsLeft.push_back(goal.remainNum());
        if (result.isWon && !isStream)
            controler.winGame(stepsLeft, [] {});
        result.score = model().getTotalScore();
        return result;
    }

private:
    const LevelModel& model() { return controler.getModel(); }
    bool isWon() { return isStream ? isFindWaterExit(model()) : model().isGoalComplete(); }

    void tap(GridPos grid) {
        // Collected before the clear, so that a box that dies in it can still be asked for its
        // steps. With one step left and a box worth three, the game goes on with three.
        const ElementList boxes = model().getElementsByType(ElementType::BOX);
        --stepsLeft;
        controler.clear(grid);
        environment.runFrames();
        for (const ElementPtr& element : boxes)
            if (const auto& box = static_cast<const GiftBox&>(*element); box.isDead() && box.isAddSteps())
                stepsLeft += box.getNumSteps();
    }

    GridPos chooseTap() {
        if (player == PlayerKind::PLANNER)
            return planner.chooseTap(model());
        // On a map with water, the follower looks just one move ahead.
        return isStream ? planner.chooseTap(model(), 0) : followHint();
    }

    GridPos followHint() {
        const std::vector<int> ids = view.findHintElementIds();
        if (!ids.empty())
            for (const ElementGrid& grid : model().grids.all())
                if (grid.getElementById(ids.front()))
                    return grid.getGrid();
        // The hint doesn't show a ghost bomb that stands alone, but nobody overlooks its crown.
        const GridList taps = findTaps(model().grids);
        const auto bomb = std::ranges::find_if(taps, [this](GridPos grid) {
            return model().grids.at(grid).getTopElement()->getType() == ElementType::GHOST_BOMB;
        });
        return bomb != taps.end() ? *bomb : taps.front();
    }

    // The order matters: stepsLeft is initialised from isStream, and the controler from the
    // environment and the view.
    PlayerKind player;
    bool isStream;
    RepeatableEnvironment environment;
    HeadlessPlayer view;
    LevelControler controler;
    Planner planner;
    int stepsLeft;
};

} // namespace

PlayResult playLevel(PlayerKind player, const std::shared_ptr<const LevelDesign>& design, int difficulty,
                     unsigned seed) {
    if (!design->stream)
        return Play(player, {design, difficulty}, seed).run();
    // An infinite run only asks for the exit, and has no difficulty.
    auto map = std::make_shared<LevelDesign>(*design);
    // Changes a copy, because the caller's design is const and playOften shares it between
    // threads.
    map->goals = {{GoalType::INFINITE, 999999}};
    return Play(player, {map}, seed).run();
}
