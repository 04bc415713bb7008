/*
 * Turns moves written as text into calls to the real rules, and reports what they did. A move is
 * split at its first colon and its name looked up in a table of items; anything unknown there is
 * read as a tap. An item that gets a callback from expectEnd must call it before its handler
 * returns, since play checks isPlayed right after. A saved board stays available from one move to
 * the next.
 */
#include "tools/leveltool/game.h"

#include "tools/leveltool/commands.h"

#include <algorithm>
#include <stdexcept>

struct Game::Item {
    std::string_view name;
    bool hasArgument;
    Outcome (Game::*play)(std::string_view argument);
};

const Game::Item Game::ITEMS[] = {
    {"hammer", true, &Game::useHammer},   // hammer:3,4
    {"column", true, &Game::clearColumn}, // column:4
    {"switch", true, &Game::exchange},    // switch:3,4:3,5
    {"rearrange", false, &Game::rearrange},
    {"convert", false, &Game::convert},
    {"win", true, &Game::win}, // for example win:5 with five steps left
    {"clearAll", false, &Game::clearAll},
    {"save", false, &Game::save}, // `back` returns to this state
    {"back", false, &Game::goBack},
};

Game::Game(const LevelSetup& level, unsigned seed) : environment(seed) {
    // Must come before the controler is made, so that commands sent while it sets up the level are
    // kept as well.
    view.keepPushed();
    controler = std::make_unique<LevelControler>(level, environment, view);
}

Outcome Game::play(const std::string& move) {
    const size_t colon = move.find(':');
    // For `switch:3,4:3,5` the name is `switch` and the argument `3,4:3,5`. Without a colon, the
    // whole move is the name.
    const std::string_view name = std::string_view(move).substr(0, colon);
    const auto item = std::ranges::find(ITEMS, name, &Item::name);
    // A misspelt item ends up here too, and toGrid rejects it because it has no comma.
    if (item == std::end(ITEMS))
        return tap(toGrid(move));
    if (item->hasArgument != (colon != std::string::npos)) {
        throw std::invalid_argument(std::string(name) +
                                    (item->hasArgument ? " needs a place or a number" : " stands alone"));
    }
    const Outcome outcome =
        (this->*item->play)(item->hasArgument ? std::string_view(move).substr(colon + 1) : "");
    // Stays true for handlers that never call expectEnd, such as save or a refused hammer, so this
    // only catches an item that has started and not called back.
    if (!isPlayed)
        throw std::logic_error(move + " has not been played to its end");
    return outcome;
}

GridPos Game::toGrid(std::string_view text) const {
    const size_t comma = text.find(',');
    if (comma == std::string_view::npos)
        throw std::invalid_argument("'" + std::string(text) + "' is not a move");
    const GridPos grid{toNumber(text.substr(0, comma)), toNumber(text.substr(comma + 1))};
    if (!getModel().isValidGrid(grid))
        throw std::invalid_argument("'" + std::string(text) + "' is not on the board");
    return grid;
}

namespace {

// Explains a tap that canClear has refused. The cage is tested before isClickable, so that it is
// named as the reason.
std::string findRefusal(const LevelModel& model, GridPos grid) {
    const ElementPtr& top = model.grids.at(grid).getTopElement();
    if (!top || top->getType() == ElementType::AIR)
        return "nothing there";
    if (top->getType() == ElementType::ZHA_LAN)
        return "caged";
    if (!top->isClickable())
        return "no taps on " + std::string(keyOf(top->getType()));
    return model.isStop ? "the level is over" : "alone";
}

} // namespace

Outcome Game::tap(GridPos grid) {
    LevelModel& model = controler->getModel();
    // Tested before the clear, because the group is no longer on the board afterwards.
    const ClearTest test = model.testClear(grid);
    if (!model.canClear(grid))
        return {.refusal = findRefusal(model, grid)};
    const int round = model.stats.round;
    controler->clear(grid);
    environment.runFrames();
    // If the round hasn't risen, the clear had no effect, and the outcome is empty, without a
    // refusal.
    return model.stats.round > round ? Outcome{true, test.type} : Outcome{};
}

// Call this only when the item is really used. Otherwise nothing sets isPlayed again, and play
// throws. The callback holds a pointer to this game, which must stay where it is until then.
ItemCallback Game::expectEnd() {
    isPlayed = false;
    return [this] { isPlayed = true; };
}

Outcome Game::useHammer(std::string_view cell) {
    const GridPos grid = toGrid(cell);
    const bool canUse = isCanUseHammer(getModel(), grid);
    if (canUse)
        controler->useHammerProp(grid, expectEnd());
    return {canUse};
}

Outcome Game::clearColumn(std::string_view text) {
    const int column = toNumber(text);
    if (!getModel().isValidGrid({1, column}))
        throw std::invalid_argument("column " + std::string(text) + " is not on the board");
    // Looked up before the item is used, while the pieces are still there. The item is played even
    // if it hits nothing.
    bool hitsAnything = false;
    for (int row = 1; row <= getModel().getMaxRow(); ++row)
        hitsAnything = hitsAnything || isCanUseHammer(getModel(), {row, column});
    controler->useColumnClearProp(column, expectEnd());
    return {hitsAnything};
}

Outcome Game::exchange(std::string_view cells) {
    // Without a second colon, both limits become the length of the text. The second cell is then
    // empty, and toGrid reports it as std::invalid_argument, where substr would otherwise throw
    // std::out_of_range.
    const size_t colon = std::min(cells.find(':'), cells.size());
    const GridPos first = toGrid(cells.substr(0, colon));
    const GridPos second = toGrid(cells.substr(std::min(colon + 1, cells.size())));
    const bool areNeighbours = std::ranges::any_of(
        NEIGHBOUR_DIRECTIONS, [&](Direction direction) { return neighbour(first, direction) == second; });
    if (areNeighbours && isCanUseSwitch(getModel(), first) && isCanUseSwitch(getModel(), second))
        controler->useSwitchProp(first, second, expectEnd());
    return {};
}

Outcome Game::rearrange(std::string_view) {
    controler->useRearrangeProp({}, expectEnd());
    return {};
}

Outcome Game::convert(std::string_view) {
    controler->useConvert(expectEnd());
    return {};
}

// Both clears count if they have brought any score.
Outcome Game::toOutcome(int scoreBefore) const {
    return {getModel().getTotalScore() > scoreBefore};
}

Outcome Game::win(std::string_view stepsLeft) {
    // Read first, because toOutcome compares it with the score after the bonus.
    const int score = getModel().getTotalScore();
    controler->winGame(toNumber(stepsLeft), expectEnd());
    return toOutcome(score);
}

Outcome Game::clearAll(std::string_view) {
    const int score = getModel().getTotalScore();
    controler->clearAll(expectEnd());
    return toOutcome(score);
}

Outcome Game::save(std::string_view) {
    // Replaces an earlier save, so there is one state to return to.
    saved.emplace(getModel());
    return {};
}

Outcome Game::goBack(std::string_view) {
    if (!saved)
        throw std::invalid_argument("back: nothing has been saved");
    // The board must be restored before the item is played. The save isn't dropped, so `back` can
    // follow again later.
    controler->restoreModel(*saved);
    controler->useBackStepProp(expectEnd());
    return {};
}
