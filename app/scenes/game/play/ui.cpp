/*
 * Draws what surrounds the aiming of an item: a dark mask with holes, texts above it, a mark on a
 * cell and a blinking button, besides short rising tips. The functions that return a node have
 * already added it to the display, and the caller has to remove it, for example by handing it to a
 * ShownNodes. LiftedButton undoes its own changes when it is destroyed.
 */
#include "app/scenes/game/play/ui.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/scenes/game/gameScene.h"
#include "app/screens/utils.h"
#include "engine/controls/button.h"
#include "engine/engine.h"
#include "engine/graphics/clipping.h"
#include "engine/graphics/colorLayer.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"

namespace {

constexpr int TIP_ORDER = 50;
constexpr double MASK_OPACITY = 191;
constexpr double TITLE_Y = 1190, TITLE_SIZE = 46, HINT_SIZE = 30, LINE = 46;

std::shared_ptr<Label> makeText(const std::string& text, double size) {
    return std::make_shared<Label>(text, TextStyle{.size = size,
                                                   .color = colorConfig::white,
                                                   .outline = size / 10,
                                                   .outlineColor = colorConfig::oDarkBrown});
}

} // namespace

void showTip(const std::string& text) {
    const auto label = makeText(text, 40);
    label->setPosition({Scene::SIZE.width / 2, Scene::SIZE.height / 2});
    // Added to the running scene itself and not to the game's display, so it works outside a level
    // too. It removes itself after 0.5 + 0.5 + 0.2 = 1.2 seconds.
    engine().stage.running()->add(label, TIP_ORDER);
    label->run(sequence(delay(0.5), moveBy(0.5, {0, 160}), delay(0.2), removeSelf()));
}

void ShownNodes::clear() {
    // The list is emptied before the first node goes, so a second call, such as the one from the
    // destructor, finds nothing left to remove.
    for (const NodePtr& node : std::exchange(nodes, {}))
        node->removeFromParent();
}

NodePtr showBoardMask(GameScene& scene, const std::vector<GridPos>& grids) {
    constexpr double size = LevelView::GRID_SIZE;
    std::vector<Rect> holes;
    for (const GridPos grid : grids) {
        const Vec2 centre = scene.getGridXY(grid);
        // A hole is given by its corner and its size, hence the half cell taken off the centre. If
        // a cell were 80 wide, a centre at 200 would give a hole from 160 to 240.
        holes.push_back({centre.x - size / 2, centre.y - size / 2, size, size});
    }
    const auto mask = std::make_shared<ClipNode>(std::move(holes), true);
    mask->add(std::make_shared<ColorLayer>(BLACK, MASK_OPACITY));
    scene.display->node().add(mask, DisplayOrder::MASK);
    return mask;
}

std::vector<GridPos> getSwitchGrids(GameScene& scene, GridPos chosen) {
    const LevelModel& model = scene.attempt->level().getModel();
    // The chosen cell comes first and is taken unchecked; only its neighbours are tested.
    std::vector<GridPos> grids{chosen};
    for (const auto [row, column] : {GridPos{-1, 0}, GridPos{1, 0}, GridPos{0, -1}, GridPos{0, 1}}) {
        const GridPos beside{chosen.row + row, chosen.column + column};
        // isNullGrid() is asked only about positions that isValidGrid() has accepted. For the cell
        // {0, 3} the first candidate is {-1, 3}, so the order of the two tests matters.
        if (model.isValidGrid(beside) && !model.isNullGrid(beside))
            grids.push_back(beside);
    }
    return grids;
}

NodePtr showAimingText(GameScene& scene, std::string_view title, const std::vector<std::string_view>& hints) {
    const auto texts = std::make_shared<Node>();
    const auto line = [&](std::string_view key, double size, double below) {
        texts->add(makeText(languageConfig().getString(key), size))
            ->setPosition({Scene::SIZE.width / 2, TITLE_Y - below});
    };
    line(title, TITLE_SIZE, 0);
    // The hints hang below the title, 46 apart with a gap of 8 before the first: the title is at
    // 1190, the first hint at 1136 and the second at 1090.
    for (size_t i = 0; i < hints.size(); ++i)
        line(hints[i], HINT_SIZE, LINE * static_cast<double>(i + 1) + 8);
    // All lines share one parent, so the caller removes them together.
    scene.display->node().add(texts, DisplayOrder::ABOVE_MASK);
    return texts;
}

NodePtr playSwitchAnimation(GameScene& scene, GridPos grid) {
    const NodePtr mark = animationUtils().createAnimation(animationConfig().get("switch"));
    mark->setPosition(scene.getGridXY(grid));
    scene.display->node().add(mark, DisplayOrder::ABOVE_MASK);
    return mark;
}

// The order is read before the body changes it. Two of these for the same button at once would
// spoil that, since the second would remember the lifted order as the original one.
LiftedButton::LiftedButton(GameScene& scene, std::string_view name)
    : button(scene.display->button(name).shared_from_this()),
      originZOrder(button->order()) {
    button->setOrder(DisplayOrder::ABOVE_MASK);
    Node& hint = part(*button, "cancelTip_night");
    hint.setVisible(true);
    // The blinking begins with a fade in, so the hint has to start out unseen.
    hint.setOpacity(0);
    blinking = hint.run(repeatForever(sequence(fadeIn(0.7), delay(0.1), fadeOut(0.7))));
}

LiftedButton::~LiftedButton() {
    // Stopped explicitly, because the hint belongs to the button and stays on the stage, where the
    // endless action would go on.
    blinking.stop();
    part(*button, "cancelTip_night").setVisible(false);
    button->setOrder(originZOrder);
}
