/*
 * Keeps one registered view for each drawn entity, and turns the rules' commands into changes of
 * these views. The constructor registers the command players; init then sets the grid's measures,
 * draws the ground and creates the clipping layer before the first view is added, since each step
 * uses the one before. Later, views are found by entity id, and reinit matches them to an earlier
 * board. Most drawing depends on getGridCenter, which turns cells counted from 1 into points.
 * Listeners and the display are optional: without them the board still plays.
 */
#include "app/game/levelView.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/boardGround.h"
#include "app/game/define/commands/boardCommands.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/elementViews/entityView.h"
#include "app/game/elementViews/viewClasses.h"
#include "app/game/elementViews/vineView.h"
#include "app/game/model/instantPlayers.h"
#include "app/game/viewCommands/viewCommands.h"
#include "engine/engine.h"
#include "engine/graphics/clipping.h"
#include "engine/graphics/pictures.h"
#include "engine/graphics/sprite.h"

#include <array>
#include <cmath>
#include <unordered_set>

namespace {

// The board is in the middle of the screen, but a little higher.
constexpr double TOP_MARGIN = 120;

// Cells count from 1 but the lists from 0, so {1, 1} reads elements[0][0]. The cell must be on the
// board. An empty list isn't a hole; only AIR as the first element makes one.
bool isHole(const Initialize& board, GridPos grid) {
    const ElementList& elements = board.elements[grid.row - 1][grid.column - 1];
    return !elements.empty() && elements.front()->getType() == ElementType::AIR;
}

void drawGround(LevelView& levelView, const Initialize& board) {
    engine().pictures.loadSheet("temp/terrain/terrain.plist");
    for (const GroundPiece& piece : layOutGround(board.maxRow, board.maxColumn,
                                                 [&board](GridPos grid) { return isHole(board, grid); })) {
        Sprite* sprite = levelView.add(std::make_shared<Sprite>(piece.picture), BoardOrder::TERRAIN);
        sprite->setPosition(levelView.getGridCenter(piece.grid) + piece.offset);
        sprite->setRotation(piece.rotation);
    }
}

// Where elements enter, leave, and jump to.
void drawMarks(LevelView& levelView, const Initialize& board) {
    const auto mark = [&levelView](std::string_view animation, GridPos grid, double above, int order) {
        const NodePtr node = animationUtils().createAnimation(animationConfig().get(animation));
        node->setPosition(levelView.getGridCenter(grid) + Vec2{0, above});
        levelView.add(node, order);
    };
    for (const Teleporter& gate : board.teleporters) {
        // The y axis points up, so a negative offset lies below the centre. With cells of 78
        // points, -38 is just inside the lower edge.
        mark("downGate", gate.from, -38, BoardOrder::TELEPORTER);
        mark("upGate", gate.to, 40, BoardOrder::TELEPORTER);
    }
    for (const GridPos grid : board.collectionGrids) {
        // Inside the board, the piece below the exit would cover it.
        const GridPos below = neighbour(grid, Direction::DOWN);
        // The range test has to come first, because isHole would read past the lists for an exit
        // in the last row.
        const bool isInside = levelView.isValidGrid(below) && !isHole(board, below);
        mark("souJiDian", grid, -45, isInside ? BoardOrder::TELEPORTER : BoardOrder::COLLECTION_POINT);
    }
    for (const GridPos grid : board.peapodGrids)
        mark("diaoLuoDian", grid, 45, BoardOrder::COLLECTION_POINT);
}

// Elements that are about to enter the board are hidden in these areas above the cells.
std::vector<Rect> findHiddenAreas(const LevelView& levelView, const Initialize& board) {
    // Elements come in at the supply cells and at the far ends of the gates.
    std::vector<GridPos> entrances = board.supplementGrids;
    for (const Teleporter& gate : board.teleporters)
        entrances.push_back(gate.to);
    constexpr double size = LevelView::GRID_SIZE, above = 4;
    std::vector<Rect> areas;
    for (const GridPos grid : entrances) {
        // The cell above the entrance, which may be row 0, as getGridCenter also works outside the
        // board. Moved up by 4 points, the area ends 35 points below that cell's centre instead of
        // 39, so a strip of 4 points above the entrance stays visible.
        const Vec2 centre = levelView.getGridCenter({grid.row - 1, grid.column});
        areas.push_back({centre.x - size / 2, centre.y - size / 2 + above, size, size});
    }
    return areas;
}

} // namespace

LevelView::LevelView() : Node(Scene::SIZE), queues(*this) {
    addInstantPlayers(players, *this);
    addBoardPlayers(players, *this);
    addMovementPlayers(players, *this);
    addClearPlayers(players, *this);
    addBombPlayers(players, *this);
    addGhostPlayers(players, *this);
    addGhostGroupPlayers(players, *this);
    addConvertPlayers(players, *this);
    addPiecePlayers(players, *this);
    addWaterPlayers(players, *this);
    addMachinePlayers(players, *this);
    addScorePlayers(players, *this);
}

// Views that are flying to a goal are no longer children of the board, so they are removed here.
LevelView::~LevelView() {
    for (const auto& [id, view] : entityViews)
        view->removeFromParent();
}

// ---- Cells ----

Vec2 LevelView::getGridCenter(GridPos grid) const {
    // Rows count downwards while y grows upwards, so the row is subtracted: {2, 3} lies 156 points
    // to the right of the first cell and 78 below it.
    return {firstGrid.x + (grid.column - 1) * GRID_SIZE, firstGrid.y - (grid.row - 1) * GRID_SIZE};
}

Vec2 LevelView::getGridXY(GridPos grid) {
    const Vec2 centre = getGridCenter(grid);
    return {centre.x, centre.y};
}

double LevelView::getCenterX() const {
    // Whole-number division: 9 columns give column 5, and 8 columns give column 4.
    return getGridCenter({1, (maxColumn + 1) / 2}).x;
}

bool LevelView::isValidGrid(GridPos grid) const {
    return grid.row >= 1 && grid.row <= maxRow && grid.column >= 1 && grid.column <= maxColumn;
}

// The average of the cells' centres. The entity must cover at least one cell, because the sum is
// divided by their number.
Vec2 LevelView::getGridsCenter(const BaseEntity& entity) const {
    const std::vector<GridPos> grids = entity.getGrids();
    Vec2 sum;
    for (const GridPos grid : grids)
        sum += getGridCenter(grid);
    return sum * (1.0 / static_cast<double>(grids.size()));
}

std::optional<GridPos> LevelView::findGrid(Vec2 worldPoint) const {
    const Vec2 point = pointFromWorld(worldPoint) - firstGrid;
    // Reverses getGridCenter. A cell reaches half a cell to each side of its centre: 30 points to
    // the right of the first centre gives ceil(0.88) = 1, and 50 points gives ceil(1.14) = 2.
    // Points beyond the edge give a row or column out of range, which the next step turns into no
    // cell.
    const GridPos grid{static_cast<int>(std::ceil(0.5 - point.y / GRID_SIZE)),
                       static_cast<int>(std::ceil(0.5 + point.x / GRID_SIZE))};
    return isValidGrid(grid) ? std::optional(grid) : std::nullopt;
}

// ---- Views ----

EntityView* LevelView::addEntityView(const EntityPtr& entity, std::optional<GridPos> grid) {
    // Asked before showEntity, which registers the view. A view that replaces a leaving one
    // doesn't count as new, since the old one is still registered here, and so onAppeared isn't
    // called for it.
    const bool isNew = !getEntityViewById(entity->getId());
    EntityView* const view = showEntity(entity);
    if (view && isNew)
        view->onAppeared();
    if (view && grid)
        view->setPosition(getGridCenter(*grid));
    return view;
}

// Returns the registered view, or makes and registers one. Unlike addEntityView it doesn't call
// onAppeared, which lets reinit restore entities without announcing them.
EntityView* LevelView::showEntity(const EntityPtr& entity) {
    EntityView* view = getEntityViewById(entity->getId());
    if (view && view->isLeaving()) {
        // The entity came back through a step back. Its old view is about to disappear, so it gets a new one.
        removeEntityView(*view);
        view = nullptr;
    }
    if (!view) {
        const std::shared_ptr<EntityView> made = createElementView(entity);
        if (!made)
            return nullptr;
        view = made.get();
        view->tag = entity->getId();
        // Clipped views are hidden in the areas above the entrances, so init must have created
        // that layer before the first of them is added.
        Node& parent = view->isShouldClip() ? *elementClippingLayer : *this;
        parent.add(made);
        // The map shares ownership, so a view stays alive while it is lifted out of its parent.
        entityViews[entity->getId()] = made;
    }
    return view;
}

// Only makes the view; registering it and giving it a parent is left to the caller. Null for a
// null entity, or for a type that has no view class.
std::shared_ptr<EntityView> LevelView::createElementView(const EntityPtr& entity) {
    const ViewClass* const viewClass = entity ? viewClassOf(entity->getType()) : nullptr;
    if (!viewClass)
        return nullptr;
    auto made = viewClass->make(*this, entity);
    // An order fixed for the whole class wins over the one that the view itself reports.
    made->setOriginLocalZOrder(viewClass->order.value_or(made->order()));
    return made;
}

EntityView* LevelView::getEntityViewById(int id) {
    const auto found = entityViews.find(id);
    return found == entityViews.end() ? nullptr : found->second.get();
}

// The type must have a view class, as it has for views from createElementView. Without a fixed
// order for the class, the view returns to the order it remembers.
void LevelView::putBack(EntityView& view) {
    const ViewClass* const viewClass = viewClassOf(view.getEntity()->getType());
    view.changeParent(view.isShouldClip() ? *elementClippingLayer : *this);
    view.setOriginLocalZOrder(viewClass->order.value_or(view.getOriginLocalZOrder()));
}

void LevelView::removeEntityView(EntityView& view) {
    // The map and the parent may be the last owners, so this keeps the view alive until the end of
    // the method.
    const NodePtr kept = view.shared_from_this();
    const auto registered = entityViews.find(view.getEntity()->getId());
    // Another view may be registered under the same id, and that one has to stay.
    if (registered != entityViews.end() && registered->second.get() == &view)
        entityViews.erase(registered);
    view.removeFromParent();
}

// ---- Set-up and steps back ----

void LevelView::init(const Initialize& board) {
    // The size and the first cell come first, because all drawing below asks getGridCenter or
    // isValidGrid.
    maxRow = board.maxRow;
    maxColumn = board.maxColumn;
    const auto [width, height] = size();
    // Centres the columns: if the width is 720, 9 columns take 702, which leaves 9 points at each
    // side, and the first centre is at 9 + 39 = 48.
    firstGrid = {(width - GRID_SIZE * maxColumn) / 2 + GRID_SIZE / 2,
                 height - (height - GRID_SIZE * maxRow) / 2 - TOP_MARGIN};
    for (const Teleporter& gate : board.teleporters)
        gates.emplace(gate.to, gate.from);
    drawGround(*this, board);
    drawMarks(*this, board);
    elementClippingLayer =
        add(std::make_shared<ClipNode>(findHiddenAreas(*this, board), true), BoardOrder::ELEMENTS);

    for (const auto& row : board.elements) {
        for (const ElementList& elements : row)
            for (const ElementPtr& element : elements)
                addEntityView(element);
    }
    for (const EntityPtr& entity : board.entities)
        addEntityView(entity);
    for (const EntityPtr& conveyor : board.conveyors)
        addEntityView(conveyor);
    if (board.stream)
        water.init(*board.stream);
}

// Brings the views in line with an earlier board: existing ones settle, lacking ones are made, and
// those whose entity isn't on that board are removed.
void LevelView::reinit(const Reinitialize& board) {
    std::unordered_set<int> present;
    const auto restore = [&](const EntityPtr& entity) {
        // An entity that is listed more than once is restored only the first time.
        if (!present.insert(entity->getId()).second)
            return;
        entity->clearStatus();
        if (EntityView* view = showEntity(entity))
            view->settle(entity);
    };
    std::ranges::for_each(board.elements, restore);
    std::ranges::for_each(board.entities, restore);

    // Collected first, since removeEntityView erases from the map that this loop walks through.
    std::vector<EntityView*> vanished;
    // Conveyors have a list of their own in init and aren't among the restored entities, so they
    // would otherwise vanish here.
    for (const auto& [id, view] : entityViews)
        if (!present.contains(id) && view->getEntity()->getType() != ElementType::CONVEYOR)
            vanished.push_back(view.get());
    for (EntityView* view : vanished)
        removeEntityView(*view);
    if (board.waters)
        water.reinit(*board.waters);
}

// ---- A move ----

void LevelView::polluteVine(int id, std::function<void()> done) {
    // Without a view for the vine, `done` is called at once, so that the caller isn't left
    // waiting.
    if (auto* vine = getView<VineView>(id))
        vine->pollute(std::move(done));
    else
        done();
}

void LevelView::startClear(int round) {
    // A stopped board ignores the start entirely: the hints stay, `clearing` keeps its value and
    // the listener isn't told.
    if (stopped)
        return;
    hints.hideBlendableEffect();
    clearing = true;
    if (startListener)
        startListener(round);
}

void LevelView::endClear(int round) {
    // Reset before the listener runs, so that isClearing already gives false inside it.
    clearing = false;
    if (const auto listener = finishListener) // a copy, since the call may set another listener
        listener(round);
}

void LevelView::onAddScore(int score) {
    if (scoreListener)
        scoreListener(score);
}

void LevelView::onClearElement(const EntityPtr& entity) {
    if (clearElementListener)
        clearElementListener(entity);
}

void LevelView::scheduleOnce(double seconds, std::function<void()> callback) {
    Scene* const running = engine().stage.running();
    require(running != nullptr, "A board plays on a scene");
    // The scene keeps the time, not the board. If the board is gone by then, the callback is
    // dropped; otherwise `kept` holds the board until the callback returns.
    running->later(seconds, [self = weak_from_this(), callback = std::move(callback)] {
        if (const NodePtr kept = self.lock())
            callback();
    });
}

void LevelView::play(BaseCommand& command) {
    // A command without a player is finished at once, so that nothing waits for it.
    if (!players.play(command))
        command.finish();
}

void LevelView::reportError(const std::string& message) {
    logLine(message);
}

// ---- The display ----

Node* LevelView::playSparks(std::string_view skeleton, Vec2 position) {
    constexpr std::array<std::string_view, 3> ways{"yellowa", "yellowb", "yellowc"};
    return playSkeleton(*this, skeleton, ways[effectChance.integer(0, 2)], position, BoardOrder::HIGH_EFFECT);
}

Node& LevelView::flights() {
    // `hud` starts out pointing to `noHud`, which has no such node, so effects then land on the
    // board itself.
    Node* const uiNode = hud->getUiNode();
    return uiNode ? *uiNode : *this;
}

void LevelView::addAbove(const NodePtr& effect, Vec2 worldPoint) {
    // The point has to be converted for the node that receives the effect, which may be the
    // display's or the board.
    effect->setPosition(flights().pointFromWorld(worldPoint));
    flights().add(effect, BoardOrder::HIGH_EFFECT);
}

Vec2 LevelView::getTargetViewPosition(const BaseEntity& entity) const {
    // Goals count from 1, so 2 reads targetPositions[1]. An index of 0 wraps to the largest
    // size_t, fails the range test and gives the origin.
    const size_t goal = static_cast<size_t>(entity.getGoalIndex()) - 1;
    return goal < targetPositions.size() ? targetPositions[goal] : Vec2{};
}

void LevelView::jewelsFollowBoat(const GetElements& getElements, const NodePtr& boat) {
    followers.follow(
        getElements,
        {.target = [this, boat] { return pointFromWorld(boat->worldPosition()); },
         .isReached = [](GridPos cell, GridPos boatCell) { return std::abs(cell.row - boatCell.row) <= 4; },
         .speed = 640});
}
