// What the screen shows while the player aims an item, and short texts that say why something can't be done.
#pragma once

#include "app/game/define/gridPos.h"
#include "app/language/languageConfig.h"
#include "app/sound/sound.h"
#include "engine/stage/node.h"

#include <string>
#include <string_view>
#include <vector>

class GameScene;

// Shows a text that rises from the middle of the screen.
void showTip(const std::string& text);
// Does the same with the sound of a mistake. The text is given by its key.
template <typename... Arguments>
void refuse(std::string_view key, const Arguments&... arguments) {
    sound().playErrorEffect();
    showTip(languageConfig().getString(key, arguments...));
}

// Keeps nodes on the stage as long as this object lives.
class ShownNodes {
public:
    ShownNodes() = default;
    ~ShownNodes() { clear(); }
    ShownNodes(const ShownNodes&) = delete;

    void add(NodePtr node) { nodes.push_back(std::move(node)); }
    void clear();

private:
    std::vector<NodePtr> nodes;
};

// Darkens the board except for these cells.
NodePtr showBoardMask(GameScene& scene, const std::vector<GridPos>& grids);
std::vector<GridPos> getSwitchGrids(GameScene& scene, GridPos chosen); // the cell and its neighbours
// Shows a title and hints above the board, given by their keys.
NodePtr showAimingText(GameScene& scene, std::string_view title, const std::vector<std::string_view>& hints);
NodePtr playSwitchAnimation(GameScene& scene, GridPos grid);

// Lifts a button above the dark mask, where it blinks: pressing it again ends the aiming.
class LiftedButton {
public:
    LiftedButton(GameScene& scene, std::string_view name);
    ~LiftedButton();
    LiftedButton(const LiftedButton&) = delete;

private:
    const NodePtr button;
    const int originZOrder;
    RunningAction blinking;
};
