/*
 * Turns rows of text into a level and plays moves on it without a view. drawLevel reads each
 * letter through readCell and gives the design to the LevelControler that Board owns. tap() plays
 * a move to its end, at() and row() describe the cells, and collect() flattens the command trees
 * for played().
 */
#include "tests/app/game/board.h"

#include "app/game/elementModels/jewel.h"
#include "app/game/model/boardText.h"
#include "app/game/model/groupSearch.h"

namespace {

const Legend JEWELS{{'R', jewel(RED)},    {'G', jewel(GREEN)},  {'B', jewel(BLUE)},
                    {'Y', jewel(YELLOW)}, {'P', jewel(PURPLE)}, {'K', jewel(PINK)}};

CellDesign readCell(char letter, const Legend& legend) {
    // These two signs are tested before the legend, so a legend can't give them another meaning.
    if (letter == '_')
        return {{}, true};
    if (letter == '#')
        return {{of(ElementType::AIR)}};
    const auto own = legend.find(letter);
    // The legend wins over a jewel with the same letter. A letter that neither of them knows makes
    // at() throw.
    const auto& found = own == legend.end() ? JEWELS.at(letter) : own->second;
    return {found.elements, true};
}

} // namespace

LevelSetup drawLevel(const std::vector<std::string>& rows, const Legend& legend,
                     const std::function<void(LevelDesign&)>& change) {
    auto design = std::make_shared<LevelDesign>();
    for (const std::string& row : rows) {
        // Spaces only make the drawing easier to read: "Y S g" gives three cells.
        for (const char letter : row)
            if (letter != ' ')
                design->cells.push_back(readCell(letter, legend));
    }
    design->rows = static_cast<int>(rows.size());
    // Six cells in two rows make three columns. There must be at least one row, and all rows need
    // the same number of cells, because the division drops a remainder without a word.
    design->columns = static_cast<int>(design->cells.size() / rows.size());
    design->colors = {RED, GREEN, BLUE, YELLOW, PURPLE, PINK};
    design->gifts = {{GiftType::NONE, 1, 0}};
    // Runs last, so it can replace the colours and gifts set above and can rely on the number of
    // columns.
    if (change)
        change(*design);
    return {std::move(design)};
}

Board::Board(const std::vector<std::string>& rows, const Legend& legend,
             const std::function<void(LevelDesign&)>& change, unsigned seed)
    : environment(seed) {
    controler = std::make_unique<LevelControler>(drawLevel(rows, legend, change), environment, player);
    player.keepPushed();
}

// A move counts as accepted when it raises the round. What was played earlier is forgotten first,
// so played() then tells about this tap alone.
bool Board::tap(int row, int column) {
    const int round = model().stats.round;
    forgetPlayed();
    if (model().canClear({row, column})) {
        controler->clear({row, column});
        environment.runFrames();
        // Something still waiting after the frames have run would spoil the next move, so this
        // stops the test at once.
        if (!player.isIdle())
            throw std::logic_error("the move has not been played to its end");
    }
    return model().stats.round > round;
}

std::string Board::at(int row, int column) {
    return describeGrid(model().grids.at({row, column}));
}

std::vector<std::string> Board::row(int row) {
    std::vector<std::string> cells;
    for (int column = 1; column <= model().getMaxColumn(); ++column)
        cells.push_back(at(row, column));
    return cells;
}

void Board::tip(int row, int column, ElementType bomb) {
    // Cells of the group without a jewel are skipped.
    for (const GridPos grid : findColorGroup(model().grids, {row, column}))
        if (const ElementPtr& found = model().grids.at(grid).getJewel())
            static_cast<Jewel&>(*found).setGeneratedBombType(bomb);
}

void Board::collect(const std::vector<CommandPtr>& trees) {
    for (const CommandPtr& command : trees) {
        // A composite goes in before its children: a sequence of a and b, followed by c, gives
        // sequence, a, b, c.
        commands.push_back(command);
        if (const auto* composite = dynamic_cast<const CompositeCommand*>(command.get()))
            collect(composite->getCommands());
    }
}

// Needs design.columns, which drawLevel sets before it calls `change`, so this function can be
// passed as `change`.
void supplyTopRow(LevelDesign& design) {
    for (int column = 1; column <= design.columns; ++column)
        design.supply.push_back({{1, column}, {}, {}});
}
