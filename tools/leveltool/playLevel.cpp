#include "app/game/define/jsonText.h"
#include "app/game/model/boardText.h"
#include "app/game/model/headlessPlayer.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"
#include "tools/leveltool/commands.h"
#include "tools/leveltool/levelFiles.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <iostream>
#include <optional>
#include <stdexcept>

namespace {

struct PlayOptions {
    std::string file;
    unsigned seed = 1;
    int difficulty = 0;
    bool showsCommands = false;
    Words moves;
};

struct Outcome {
    bool isCleared = false;
    std::optional<ClearInfoType> type = std::nullopt; // of a tap
};

int toNumber(std::string_view text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) {
        throw std::invalid_argument("'" + std::string(text) + "' is not a number");
    }
    return number;
}

PlayOptions parse(const Words& words) {
    PlayOptions options;
    for (auto word = words.begin(); word != words.end(); ++word) {
        const auto argument = [&] {
            if (++word == words.end()) {
                throw std::invalid_argument(words.back() + " needs a number");
            }
            return toNumber(*word);
        };
        if (*word == "--seed") {
            options.seed = static_cast<unsigned>(argument());
        } else if (*word == "--difficulty") {
            options.difficulty = argument();
        } else if (*word == "--commands") {
            options.showsCommands = true;
        } else if (word->starts_with("--")) {
            throw std::invalid_argument(*word + " is not an option");
        } else if (options.file.empty()) {
            options.file = *word;
        } else {
            options.moves.push_back(*word);
        }
    }
    if (options.file.empty()) {
        throw std::invalid_argument("which level?");
    }
    return options;
}

// A level in play: the real rules, a view without a screen, and chance that repeats.
class Game {
public:
    Game(const LevelSetup& level, unsigned seed) : environment_(seed) {
        view_.keepPushed();
        controler_ = std::make_unique<LevelControler>(level, environment_, view_);
    }

    Outcome play(const std::string& move);
    void printState(const std::string& move, const Outcome& outcome, bool showsCommands);

private:
    GridPos toGrid(std::string_view text) const;
    Outcome tap(GridPos grid);
    Outcome useItem(std::string_view name, std::string_view argument, ItemCallback callback);
    Outcome clearColumn(int column, ItemCallback callback);
    Outcome exchange(std::string_view cells, ItemCallback callback);
    void restore();

    RepeatableEnvironment environment_;
    HeadlessPlayer view_;
    std::unique_ptr<LevelControler> controler_;
    std::optional<LevelModel> saved_;
};

GridPos Game::toGrid(std::string_view text) const {
    const size_t comma = text.find(',');
    if (comma == std::string_view::npos) {
        throw std::invalid_argument("'" + std::string(text) + "' is not a move");
    }
    const GridPos grid{toNumber(text.substr(0, comma)), toNumber(text.substr(comma + 1))};
    if (!controler_->getModel().isValidGrid(grid)) {
        throw std::invalid_argument("'" + std::string(text) + "' is not on the board");
    }
    return grid;
}

Outcome Game::tap(GridPos grid) {
    LevelModel& model = controler_->getModel();
    const ClearTest test = model.testClear(grid);
    if (!model.canClear(grid)) {
        return {};
    }
    const int round = model.stats.round;
    controler_->clear(grid);
    environment_.runFrames();
    return model.stats.round > round ? Outcome{true, test.type} : Outcome{};
}

Outcome Game::clearColumn(int column, ItemCallback callback) {
    const LevelModel& model = controler_->getModel();
    if (!model.isValidGrid({1, column})) {
        throw std::invalid_argument("column " + std::to_string(column) + " is not on the board");
    }
    bool hits = false;
    for (int row = 1; row <= model.getMaxRow(); ++row) {
        hits = hits || isCanUseHammer(model, {row, column});
    }
    controler_->useColumnClearProp(column, std::move(callback));
    return {hits};
}

// The player can only pick neighbours that may change places.
Outcome Game::exchange(std::string_view cells, ItemCallback callback) {
    const size_t colon = cells.find(':');
    if (colon == std::string_view::npos) {
        throw std::invalid_argument("switch needs two cells");
    }
    const GridPos first = toGrid(cells.substr(0, colon));
    const GridPos second = toGrid(cells.substr(colon + 1));
    const LevelModel& model = controler_->getModel();
    const bool areNeighbours = std::ranges::any_of(
        NEIGHBOUR_DIRECTIONS, [&](Direction direction) { return neighbour(first, direction) == second; });
    if (areNeighbours && isCanUseSwitch(model, first) && isCanUseSwitch(model, second)) {
        controler_->useSwitchProp(first, second, std::move(callback));
    } else {
        callback();
    }
    return {};
}

void Game::restore() {
    if (!saved_) {
        throw std::invalid_argument("back: nothing has been saved");
    }
    controler_->restoreModel(*saved_);
}

Outcome Game::useItem(std::string_view name, std::string_view argument, ItemCallback callback) {
    const int score = controler_->getModel().getTotalScore();
    const auto hasScored = [&] { return Outcome{controler_->getModel().getTotalScore() > score}; };
    if (name == "hammer") {
        const GridPos grid = toGrid(argument);
        if (!isCanUseHammer(controler_->getModel(), grid)) {
            callback();
            return {};
        }
        controler_->useHammerProp(grid, std::move(callback));
        return {true};
    }
    if (name == "column") {
        return clearColumn(toNumber(argument), std::move(callback));
    }
    if (name == "switch") {
        return exchange(argument, std::move(callback));
    }
    if (name == "win") {
        controler_->winGame(toNumber(argument), std::move(callback));
        return hasScored();
    }
    if (!argument.empty()) {
        throw std::invalid_argument(std::string(name) + " takes no argument");
    }
    if (name == "clearAll") {
        controler_->clearAll(std::move(callback));
        return hasScored();
    }
    if (name == "rearrange") {
        controler_->useRearrangeProp({}, std::move(callback));
    } else if (name == "convert") {
        controler_->useConvert(std::move(callback));
    } else if (name == "save") {
        saved_.emplace(controler_->getModel());
        callback();
    } else if (name == "back") {
        restore();
        controler_->useBackStepProp(std::move(callback));
    } else {
        throw std::invalid_argument("'" + std::string(name) + "' is not a move");
    }
    return {};
}

Outcome Game::play(const std::string& move) {
    if (std::isdigit(static_cast<unsigned char>(move.front()))) {
        return tap(toGrid(move));
    }
    const size_t colon = std::min(move.find(':'), move.size());
    bool isThrough = false;
    const Outcome outcome = useItem(move.substr(0, colon), move.substr(std::min(colon + 1, move.size())),
                                    [&isThrough] { isThrough = true; });
    if (!isThrough) {
        throw std::logic_error(move + " has not been played to its end");
    }
    return outcome;
}

void Game::printState(const std::string& move, const Outcome& outcome, bool showsCommands) {
    const LevelModel& model = controler_->getModel();
    JsonText json;
    json.beginRecord();
    json.field("move", move);
    json.field("cleared", outcome.isCleared);
    if (outcome.type) {
        json.field("kind", static_cast<int>(*outcome.type));
    }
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
    for (const ElementGrid& grid : model.grids.all()) {
        board[grid.getRow() - 1].push_back(describeGrid(grid));
    }
    json.field("board", board);

    const std::vector<CommandPtr> commands = view_.takePushed();
    if (showsCommands) {
        json.key("commands");
        json.beginList();
        for (const CommandPtr& command : commands) {
            writeCommand(json, *command);
        }
        json.endList();
    }
    json.endRecord();
    std::cout << json.str() << "\n";
}

} // namespace

int playLevel(const Words& words) {
    try {
        const PlayOptions options = parse(words);
        const auto level = readLevelFile(options.file);
        for (const auto& fault : level.faults) {
            std::cerr << fault << "\n";
        }
        if (!level.design) {
            return 1;
        }
        Game game({level.design, options.difficulty}, options.seed);
        game.printState("start", {}, options.showsCommands);
        for (const std::string& move : options.moves) {
            game.printState(move, game.play(move), options.showsCommands);
        }
    } catch (const std::invalid_argument& error) {
        std::cerr << error.what() << "\n";
        return 2;
    }
    return 0;
}
