// Films a level: plays taps on it, and puts pictures of the last one side by side. See tools/film.
#include "app/attempt/gameArgs.h"
#include "app/boot/gameMode.h"
#include "app/game.h"
#include "app/game/levelView.h"
#include "app/game/model/levelControler.h"
#include "app/game/readDesign.h"
#include "app/models/account/playerInfo.h"
#include "app/models/models.h"
#include "app/scenes/game/gameScene.h"
#include "engine/engine.h"
#include "engine/graphics/imageFile.h"
#include "engine/graphics/screen.h"
#include "tools/levelPlayers/levelPlayers.h"

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <sstream>
#include <string>
#include <thread>
#include <vector>

namespace {

constexpr double FRAME = 1.0 / 60;
constexpr double LONGEST_MOVE = 60;
constexpr double PRAISE = 1.5; // seconds until the words of praise have gone
constexpr double INTRO = 4;    // seconds until the goals have flown to their places

struct Request {
    int level = 111;
    std::vector<GridPos> taps;
    std::vector<int> moves; // numbers of the planner's moves after which the board is shown
    int filmed = 0;         // the number of the planner's move that is filmed
    std::string folder;     // where further levels are
    uint64_t seed = 1;
    double every = 0.05;
    int count = 20;
    double scale = 0.4;
    std::string output;
};

std::vector<int> readNumbers(const std::string& text) {
    std::vector<int> numbers;
    std::istringstream words(text);
    for (std::string word; std::getline(words, word, ',');)
        numbers.push_back(std::atoi(word.c_str()));
    return numbers;
}

Request readRequest(const std::vector<std::string>& words) {
    Request request;
    for (size_t i = 0; i < words.size(); ++i) {
        const auto next = [&] { return i + 1 < words.size() ? words[++i] : std::string(); };
        const std::string& word = words[i];
        if (word == "--out")
            request.output = next();
        else if (word == "--moves")
            request.moves = readNumbers(next());
        else if (word == "--film")
            request.filmed = std::atoi(next().c_str());
        else if (word == "--levels")
            request.folder = next();
        else if (word == "--seed")
            request.seed = std::strtoull(next().c_str(), nullptr, 10);
        else if (word == "--every")
            request.every = std::atof(next().c_str());
        else if (word == "--count")
            request.count = std::atoi(next().c_str());
        else if (word == "--scale")
            request.scale = std::atof(next().c_str());
        else if (const size_t comma = word.find(','); comma != word.npos)
            request.taps.push_back({std::atoi(word.c_str()), std::atoi(word.c_str() + comma + 1)});
        else
            request.level = std::atoi(word.c_str());
    }
    if (request.output.empty())
        request.output = "build/film/" + std::to_string(request.level) + ".png";
    return request;
}

// The rules take their seed from the clock, so this clock returns the chosen one.
class DateAsSeed final : public Clock {
public:
    explicit DateAsSeed(uint64_t chosen) : seed(chosen) {}
    double now() const override { return static_cast<double>(seed); }
    double steady() const override { return real.steady(); }
    double processor() const override { return real.processor(); }

private:
    SystemClock real;
    uint64_t seed;
};

void pass(double seconds) {
    for (double time = 0; time < seconds - FRAME / 2; time += FRAME)
        engine().advance(FRAME);
}

// A single picture shows the whole screen. With several, the parts above and below the board are cut off.
void cutToBoard(Pixels& picture, const LevelView& board, double scale) {
    constexpr double margin = 60;
    const double top = board.getGridCenter({1, 1}).y + margin;
    const double bottom = board.getGridCenter({board.getMaxRow(), 1}).y - margin;
    const size_t rowBytes = static_cast<size_t>(picture.width) * 4;
    const auto first = static_cast<size_t>((Screen::DESIGN.height - top) * scale);
    picture.height = static_cast<int>((top - bottom) * scale);
    picture.bytes.erase(picture.bytes.begin(), picture.bytes.begin() + first * rowBytes);
    picture.bytes.resize(picture.height * rowBytes);
}

// Copies a picture into a larger one.
void paste(const Pixels& from, Pixels& to, int left, int top) {
    for (int row = 0; row < from.height; ++row) {
        std::copy_n(&from.bytes[static_cast<size_t>(row) * from.width * 4],
                    static_cast<size_t>(from.width) * 4,
                    &to.bytes[(static_cast<size_t>(top + row) * to.width + left) * 4]);
    }
}

// Arranges pictures side by side, in rows that fit on a screen.
class Sheet {
public:
    Sheet(const Request& wanted, const LevelView& shown, int number)
        : request(wanted),
          board(shown),
          count(number),
          columns(
              std::min(count, std::max(1, static_cast<int>(2400 / (Screen::DESIGN.width * wanted.scale))))) {}

    void addPicture() {
        Pixels picture = engine().screen.paint(*engine().stage.running(), Screen::DESIGN, request.scale);
        if (count > 1)
            cutToBoard(picture, board, request.scale);
        if (sheet.bytes.empty()) {
            sheet.width = picture.width * columns;
            sheet.height = picture.height * ((count + columns - 1) / columns);
            sheet.isPremultiplied = true;
            sheet.bytes.resize(static_cast<size_t>(sheet.width) * sheet.height * 4);
        }
        paste(picture, sheet, added % columns * picture.width, added / columns * picture.height);
        ++added;
    }

    void write() const { writePng(sheet, request.output); }

private:
    const Request& request;
    const LevelView& board;
    int count;
    int columns;
    int added = 0;
    Pixels sheet;
};

void film(const Request& request, const LevelView& board) {
    Sheet sheet(request, board, request.count);
    for (int shot = 0; shot < request.count; ++shot) {
        sheet.addPicture();
        pass(request.every);
    }
    sheet.write();
}

Planner makePlanner(const Request& request) {
    return Planner({readDesign(request.level)}, static_cast<unsigned>(request.seed));
}

void finishMove(const LevelView& board) {
    for (double time = 0; time < LONGEST_MOVE && board.isClearing(); time += 0.1)
        pass(0.1);
    pass(0.5);
}

// Lets the planner play, and shows the board after each of the requested moves. Ends when the level is won.
void filmGame(const Request& request, const LevelView& board, LevelControler& level) {
    Sheet sheet(request, board, static_cast<int>(request.moves.size()));
    Planner planner = makePlanner(request);
    int played = 0;
    for (const int move : request.moves) {
        for (; played < move && !level.getModel().isGoalComplete(); ++played) {
            level.clear(planner.chooseTap(level.getModel()));
            finishMove(board);
        }
        pass(PRAISE);
        sheet.addPicture();
    }
    sheet.write();
    std::cout << "After " << played << " moves:";
    for (const Goal& goal : level.getModel().stats.goals)
        std::cout << " " << std::max(0, goal.remainNum());
    std::cout << " left. ";
}

} // namespace

int main(int argumentCount, char** arguments) {
    const Request request = readRequest({arguments + 1, arguments + argumentCount});
    Engine machine({.clock = std::make_unique<DateAsSeed>(request.seed),
                    .screen = ScreenKind::HIDDEN,
                    .writableFolder = "build/film"});
    Game quorvella;
    models().initFromDisk("");
    if (!request.folder.empty())
        gameMode().levelFolder = std::filesystem::absolute(request.folder);
    if (!readDesign(request.level)) {
        std::cerr << "There is no level " << request.level << "\n";
        return 1;
    }
    gameMode().guideEnabled = false;
    openGameScene(makeDesignArgs(request.level));
    const GameScene& scene = *GameScene::running();
    while (!scene.gameFsm->takes("event_clear_element")) {
        pass(0.1);
        std::this_thread::sleep_for(std::chrono::milliseconds(5)); // other threads are loading
    }
    pass(INTRO);
    LevelControler* const level = scene.getCurrentLevel();
    const LevelView& view = scene.attempt->level().getView();
    for (size_t i = 0; i < request.taps.size(); ++i) {
        if (!view.isValidGrid(request.taps[i])) {
            std::cerr << "The board has no row " << request.taps[i].row << ", column "
                      << request.taps[i].column << "\n";
            return 1;
        }
        level->clear(request.taps[i]);
        if (i + 1 == request.taps.size())
            break;
        finishMove(view);
    }
    if (request.filmed > 0) {
        Planner planner = makePlanner(request);
        for (int move = 1; move < request.filmed && !level->getModel().isGoalComplete(); ++move) {
            level->clear(planner.chooseTap(level->getModel()));
            finishMove(view);
        }
        pass(PRAISE);
        level->clear(planner.chooseTap(level->getModel()));
    }
    if (request.moves.empty())
        film(request, view);
    else
        filmGame(request, view, *level);
    std::cout << request.output << "\n";
}
