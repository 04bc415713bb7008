// The drawn board of one level. It has a view for each entity on the rules' board, and plays the commands
// with which the rules describe a move.
//
// viewCommands/ says how each command is played, and elementViews/ how each entity looks. The ground, the
// hints and the other things around the entities have their own files beside this one.
#pragma once

#include "app/game/boardFollowers.h"
#include "app/game/boardHints.h"
#include "app/game/boardHorse.h"
#include "app/game/boardWater.h"
#include "app/game/define/commands/viewCommand.h"
#include "app/game/define/commands/viewCommandQueue.h"
#include "app/game/define/entityPtr.h"
#include "app/game/define/gridPos.h"
#include "app/game/levelHud.h"
#include "app/game/model/boardView.h"
#include "base/random.h"
#include "engine/stage/node.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string_view>
#include <unordered_map>
#include <vector>

class EntityView;
struct Initialize;
struct Reinitialize;

// The drawing order of the board's direct children, and of what is shown over the display.
struct BoardOrder {
    static constexpr int TERRAIN = 1;
    static constexpr int COLLECTION_POINT = 2;
    static constexpr int WATER = 2;
    static constexpr int WATER_PARTICLES = 3;
    static constexpr int PASSAGEWAY = 4;
    static constexpr int BLENDABLE_BOMB_EFFECT = 9;
    static constexpr int ELEMENTS = 10; // most entities; they have an order among themselves
    static constexpr int TELEPORTER = 30;
    static constexpr int ELEMENT_MAX = 50; // entities that move
    static constexpr int JUMPING = 100;    // what jumps out of its cell while others fall past
    static constexpr int NORMAL_UI = 100;
    static constexpr int HORSE = 128;
    static constexpr int EFFECT = 256; // blasts, scores
    static constexpr int HIGH_EFFECT = 257;
    static constexpr int PRAISE = 300;
    static constexpr int FLIGHT = 1000; // pieces on their way to the goals, or after the boat
    static constexpr int ENDING = 1001; // what tells the player that he has won or lost
};

class LevelView final : public Node, public BoardView, public CommandStage {
public:
    static constexpr double GRID_SIZE = 78; // points

    LevelView();
    ~LevelView() override;

    // ---- Cells; those past the board's edge lie where the grid goes on ----
    Vec2 getGridCenter(GridPos grid) const;
    Vec2 getGridXY(GridPos grid) override;
    double getGridSize() override { return GRID_SIZE; }
    double getCenterX() const;
    int getMaxRow() const { return maxRow; }
    int getMaxColumn() const { return maxColumn; }
    bool isValidGrid(GridPos grid) const;
    // The middle of all cells that the entity covers.
    Vec2 getGridsCenter(const BaseEntity& entity) const;
    // The cell from which a gate leads to this one.
    GridPos getGateTo(GridPos grid) const { return gates.at(grid); }
    // The cell under a point of the screen.
    std::optional<GridPos> findGrid(Vec2 worldPoint) const;

    // ---- Views ----
    // Shows an entity that is new on the board. Returns its view; null for an entity that isn't drawn.
    EntityView* addEntityView(const EntityPtr& entity, std::optional<GridPos> grid = std::nullopt);
    // Creates another view of the entity that isn't part of the board, for showing a small copy.
    std::shared_ptr<EntityView> createElementView(const EntityPtr& entity);
    EntityView* getEntityViewById(int id) override;
    template <typename View>
    View* getView(int id) {
        return dynamic_cast<View*>(getEntityViewById(id));
    }
    // Puts a view back to its parent and drawing order, after it was lifted out.
    void putBack(EntityView& view);
    // Removes a view without reporting that the entity was cleared.
    void removeEntityView(EntityView& view);
    const std::unordered_map<int, std::shared_ptr<EntityView>>& getEntityViews() const { return entityViews; }
    Node& getElementClippingLayer() { return *elementClippingLayer; }

    // ---- What the commands ask for ----
    void init(const Initialize& board);
    void reinit(const Reinitialize& board);
    void start() { clearing = false; }
    void startClear(int round);
    void endClear(int round);
    void onAddScore(int score);
    void onClearElement(const EntityPtr& entity);

    // ---- Commands ----
    void pushViewCommand(const CommandPtr& command) override { queues.pushViewCommand(command); }
    void addCommandQueue(int queueId) override { queues.addCommandQueue(queueId); }
    // Calls back after this time. It doesn't depend on any entity's view, which might be removed.
    void scheduleOnce(double seconds, std::function<void()> callback) override;
    bool isIdle() const { return queues.isIdle(); }

    // ---- The level's flow ----
    void stop() { stopped = true; }
    void resume() { stopped = false; }
    bool isStop() const { return stopped; }
    bool isClearing() const { return clearing; }
    void setStartClearListener(std::function<void(int round)> listener) {
        startListener = std::move(listener);
    }
    void setFinishClearListener(std::function<void(int round)> listener) {
        finishListener = std::move(listener);
    }
    void setAddScoreListener(std::function<void(int score)> listener) { scoreListener = std::move(listener); }
    void setClearElementListener(std::function<void(const EntityPtr&)> listener) {
        clearElementListener = std::move(listener);
    }
    // The display must outlive the board's view.
    void setHud(LevelHud& display) { hud = &display; }
    LevelHud& getHud() { return *hud; }
    // Plays sparks on the board. Each of these skeletons has three animations, of which one is chosen at
    // random.
    Node* playSparks(std::string_view skeleton, Vec2 position);
    // Where things fly across the display, below all windows.
    Node& flights();
    // Adds an effect there. The place is in the world.
    void addAbove(const NodePtr& effect, Vec2 worldPoint);
    // The places of the goals in the world, in their order. Elements that count for a goal fly there.
    void setTargetViewPositions(std::vector<Vec2> places) { targetPositions = std::move(places); }
    Vec2 getTargetViewPosition(const BaseEntity& entity) const;

    // When the boat leaves, the jewels and bombs near its row fly after it. The boat may disappear before
    // they do.
    void jewelsFollowBoat(const GetElements& getElements, const NodePtr& boat);

    void polluteVine(int id, std::function<void()> done) override;
    void hideBlendableEffects() override { hints.hideBlendableEffect(); }

    BoardHints hints{*this};
    BoardFollowers followers{*this};
    BoardHorse horse{*this};
    BoardWater water{*this};

private:
    EntityView* showEntity(const EntityPtr& entity);
    void play(BaseCommand& command) override;
    void reportError(const std::string& message) override;

    CommandPlayers players;
    ViewCommandQueues queues;
    // Random numbers of its own, since those of the rules must not depend on what is drawn.
    Random effectChance;
    std::unordered_map<int, std::shared_ptr<EntityView>> entityViews; // by the entity's id
    Node* elementClippingLayer = nullptr;

    int maxRow = 0;
    int maxColumn = 0;
    Vec2 firstGrid;                   // the middle of the top left cell
    std::map<GridPos, GridPos> gates; // from their ends to their beginnings
    bool stopped = false;
    bool clearing = true;
    std::vector<Vec2> targetPositions;
    LevelHud noHud;
    LevelHud* hud = &noHud;

    std::function<void(int)> startListener;
    std::function<void(int)> finishListener;
    std::function<void(int)> scoreListener;
    std::function<void(const EntityPtr&)> clearElementListener;
};
