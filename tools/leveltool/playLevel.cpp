/*
 * Plays a level by the moves given as words, and prints the state as JSON before the first move
 * and after each one. parse sorts the words into options, a file and moves; playLevel builds the
 * Game from them and passes each move to it; printState turns the outcome and the model into a
 * record. A refused move is reported in its record, and the next move is played all the same. The
 * exit code tells whether the level could be read, not whether it was won.
 */
#include "app/game/define/jsonText.h"
#include "app/game/model/boardText.h"
#include "tools/levelAssets/levelFiles.h"
#include "tools/leveltool/commands.h"
#include "tools/leveltool/game.h"

#include <iostream>
#include <stdexcept>

namespace {

struct PlayOptions {
    std::string file;
    unsigned seed = 1;
    int difficulty = 0;
    bool showsCommands = false;
    Words moves;
};

PlayOptions parse(const Words& words) {
    PlayOptions options;
    for (auto word = words.begin(); word != words.end(); ++word) {
        // Moves the loop's own iterator on to the value, so that the number isn't taken for a file
        // or a move afterwards.
        const auto argument = [&] {
            if (++word == words.end())
                throw std::invalid_argument(words.back() + " needs a number");
            return toNumber(*word);
        };
        if (*word == "--seed")
            options.seed = static_cast<unsigned>(argument());
        else if (*word == "--difficulty")
            options.difficulty = argument();
        else if (*word == "--commands")
            options.showsCommands = true;
        else if (word->starts_with("--"))
            throw std::invalid_argument(*word + " is not an option");
        else if (options.file.empty())
            options.file = *word;
        else
            options.moves.push_back(*word);
    }
    if (options.file.empty())
        throw std::invalid_argument("which level?");
    return options;
}

void printState(Game& game, const std::string& move, const Outcome& outcome, bool showsCommands) {
    const LevelModel& model = game.getModel();
    JsonText json;
    json.beginRecord();
    json.field("move", move);
    json.field("cleared", outcome.isCleared);
    // The kind and the reason of a refusal are left out of the record if the outcome has none, as
    // in the one for "start".
    if (outcome.type)
        json.field("kind", static_cast<int>(*outcome.type));
    if (!outcome.refusal.empty())
        json.field("why", outcome.refusal);
    json.field("round", model.stats.round);
    json.field("score", model.getTotalScore());
    json.field("stars", model.getStar());
    json.key("goals");
    json.beginList();
    for (const Goal& goal : model.stats.goals) {
        json.beginRecord();
        json.field("type", goal.getType());
        json.field("left", goal.remainNum());
        json.endRecord();
    }
    json.endList();
    json.key("over");
    json.beginRecord();
    json.field("poison", model.isPoisonGoalFail());
    json.field("vines", model.isVinesGrowTop());
    json.field("dead", model.isLevelDead());
    json.endRecord();

    std::vector<std::vector<std::string>> board(model.getMaxRow());
    // Rows count from 1, so row 1 goes into board[0]. Within a row, the cells keep the order in
    // which grids.all() gives them.
    for (const ElementGrid& grid : model.grids.all())
        board[grid.getRow() - 1].push_back(describeGrid(grid));
    json.field("board", board);

    // Taken from the game after each move, whether or not they are printed.
    const std::vector<CommandPtr> commands = game.takePushed();
    if (showsCommands) {
        json.key("commands");
        json.beginList();
        for (const CommandPtr& command : commands)
            writeCommand(json, *command);
        json.endList();
    }
    json.endRecord();
    std::cout << json.str() << "\n";
}

} // namespace

int playLevel(const Words& words) {
    const PlayOptions options = parse(words);
    const auto level = readLevelFile(options.file);
    for (const auto& fault : level.faults)
        std::cerr << fault << "\n";
    if (!level.design)
        return 1;
    Game game({level.design, options.difficulty}, options.seed);
    printState(game, "start", {}, options.showsCommands);
    // The move is played while the arguments are evaluated, so printState sees the model as it is
    // afterwards.
    for (const std::string& move : options.moves)
        printState(game, move, game.play(move), options.showsCommands);
    return 0;
}
