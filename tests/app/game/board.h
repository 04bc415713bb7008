// A board that is drawn as text, and can be played:
//
//     Board board({"Y S g",
//                  "R R B"}, {{'S', snow(2)}, {'g', colorSnow(GREEN)}});
//     board.tap(2, 1);
//     EXPECT_EQ(board.at(1, 2), "SNOW");
//
// The letters R G B Y P K are jewels in red, green, blue, yellow, purple and pink. `_` is a cell that is
// empty at the start, and `#` is a hole. All other letters are explained by the second argument. Nothing new
// enters the board, unless the design has supply points.
#pragma once

#include "app/game/define/commands/clearCommands.h"
#include "app/game/define/commands/elementCommands.h"
#include "app/game/define/elementSpec.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/model/headlessPlayer.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"

#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

using enum ElementColor;

inline ElementSpec of(ElementType type, ElementColor color = NONE, int hp = 1) {
    return {.type = type, .color = color, .hp = hp};
}
inline ElementSpec jewel(ElementColor color) {
    return of(ElementType::JEWEL, color);
}
inline ElementSpec rowBomb(ElementColor color) {
    return of(ElementType::ROW_BOMB, color);
}
inline ElementSpec columnBomb(ElementColor color) {
    return of(ElementType::COLUMN_BOMB, color);
}
inline ElementSpec surroundBomb(ElementColor color) {
    return of(ElementType::SURROUND_BOMB, color);
}
inline ElementSpec ghostBomb(ElementColor color) {
    return of(ElementType::GHOST_BOMB, color);
}
inline ElementSpec box(ElementColor color) {
    return of(ElementType::BOX, color);
}
inline ElementSpec colorSnow(ElementColor color) {
    return of(ElementType::COLOR_SNOW, color);
}
inline ElementSpec snow(int hp = 1) {
    return of(ElementType::SNOW, NONE, hp);
}
inline ElementSpec ice(int hp = 1) {
    return of(ElementType::ICE, NONE, hp);
}
inline ElementSpec ball(int hp = 1) {
    return of(ElementType::BALL, NONE, hp);
}
inline ElementSpec cage() {
    return of(ElementType::ZHA_LAN);
}
inline ElementSpec pig() {
    return of(ElementType::PIG);
}
inline ElementSpec windMill(int blades) {
    return of(ElementType::FENG_CHE, NONE, blades);
}

struct GridStack {
    GridStack(ElementSpec element) : elements{std::move(element)} {}
    GridStack(std::initializer_list<ElementSpec> stack) : elements(stack) {}

    std::vector<ElementSpec> elements;
};

using Legend = std::map<char, GridStack>;

// `change` can add things to the design that the drawing can't show.
LevelSetup drawLevel(const std::vector<std::string>& rows, const Legend& legend = {},
                     const std::function<void(LevelDesign&)>& change = {});

class Board {
public:
    explicit Board(const std::vector<std::string>& rows, const Legend& legend = {},
                   const std::function<void(LevelDesign&)>& change = {}, unsigned seed = 1);

    // Plays a move until the board is at rest. Returns false when the tap is refused.
    bool tap(int row, int column);

    // Uses an item, or calls anything else that calls back when it has finished:
    //     board.use(&LevelControler::useHammerProp, GridPos{2, 1});
    template <typename... Parameters, typename... Arguments>
    void use(void (LevelControler::*item)(Parameters...), const Arguments&... arguments) {
        bool isThrough = false;
        forgetPlayed();
        (controler.get()->*item)(arguments..., [&isThrough] { isThrough = true; });
        if (!isThrough || !player.isIdle())
            throw std::logic_error("the item has not been played to its end");
    }

    // Describes the elements of a cell (see boardText.h), or of all cells in a row.
    std::string at(int row, int column);
    std::vector<std::string> row(int row);
    int hp(int row, int column) { return model().getTopElement({row, column})->getHp(); }
    int score() { return model().getTotalScore(); }
    LevelModel& model() { return controler->getModel(); }

    // Lets the group of this cell show a bomb, as if the view had updated the tips.
    void tip(int row, int column, ElementType bomb);

    // All commands of this kind since the last call, in the order in which the trees contain them.
    template <typename Arguments>
    std::vector<Arguments> played() {
        collect(player.takePushed());
        std::vector<Arguments> found;
        for (const CommandPtr& command : commands)
            if (const auto* view = dynamic_cast<const ViewCommand<Arguments>*>(command.get()))
                found.push_back(view->arguments);
        return found;
    }
    void forgetPlayed() {
        player.takePushed();
        commands.clear();
    }

    RepeatableEnvironment environment;
    HeadlessPlayer player;
    std::unique_ptr<LevelControler> controler;

private:
    void collect(const std::vector<CommandPtr>& trees);

    std::vector<CommandPtr> commands;
};

// Makes the top cell of every column a supply point.
void supplyTopRow(LevelDesign& design);
