// A board that is drawn as text (see board.h) and shown on a stage. The test runs each frame.
#pragma once

#include "app/game/elementViews/entityView.h"
#include "app/game/elementViews/viewClasses.h"
#include "app/game/elementViews/vineView.h"
#include "app/game/levelView.h"
#include "app/game/model/water.h"
#include "app/models/account/playerInfo.h"
#include "app/models/models.h"
#include "engine/graphics/sprite.h"
#include "tests/app/game/board.h"
#include "tests/app/game/frameWatch.h"
#include "tests/app/gameTest.h"
#include "tools/levelPlayers/randomGame.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <set>

class ShownBoardTest : public GameTest {
protected:
    ShownBoardTest() {
        models().initFromDisk("");
        machine.stage.replace(scene);
    }

    // Only the log tells of a piece without a picture or an animation.
    ~ShownBoardTest() override {
        for (const std::string& line : logLines)
            EXPECT_THAT(line, testing::Not(testing::AnyOf(testing::HasSubstr("There is no picture"),
                                                          testing::HasSubstr("has no animation"))));
    }

    void open(const LevelSetup& level) {
        if (view)
            view->removeFromParent();
        controler.reset();
        environment = RepeatableEnvironment(); // what was open before has no influence
        environment.usedCdkeys = foundLeaves;
        watch = FrameWatch(complain);
        view = std::make_shared<LevelView>();
        controler = std::make_unique<LevelControler>(level, environment, *view);
        scene->add(view);
        frames(5);
    }
    void open(const std::vector<std::string>& rows, const Legend& legend = {},
              const std::function<void(LevelDesign&)>& change = {}) {
        open(drawLevel(rows, legend, change));
    }

    // Runs whole frames, also for the rules.
    void frames(int count) {
        for (int i = 0; i < count; ++i) {
            environment.runFrame();
            machine.advance(frameSeconds);
            if (frameSeconds < 0.02) // longer frames skip what a player sees
                watch.look(*view, model());
        }
    }
    void seconds(double time) { frames(static_cast<int>(time / frameSeconds + 0.5)); }

    // Returns false when the tap is refused.
    bool tap(int row, int column) {
        const bool isAccepted = model().canClear({row, column});
        if (isAccepted)
            controler->clear({row, column});
        return isAccepted;
    }
    // Waits until the move has been played. Fails when it never ends.
    void finishMove() {
        for (int i = 0; view->isClearing() || !view->isIdle(); ++i) {
            ASSERT_LT(i, 60 * 60) << "the board is frozen";
            frames(1);
        }
    }

    LevelModel& model() { return controler->getModel(); }
    ElementPtr element(int row, int column) { return model().getTopElement({row, column}); }
    EntityView* viewAt(int row, int column) {
        const ElementPtr top = element(row, column);
        return top ? view->getEntityViewById(top->getId()) : nullptr;
    }

    // Checks that each entity has one view, which is at rest in the entity's cells, and shares no cell with
    // another one of the same layer.
    void expectShownAsPlayed(const std::string& when) {
        EXPECT_NO_THROW(requireOnePieceInALayer(model().grids)) << when;
        std::set<int> onBoard;
        const auto look = [&](const EntityPtr& entity) {
            if (entity->getType() == ElementType::AIR || !onBoard.insert(entity->getId()).second)
                return;
            const EntityView* shown = view->getEntityViewById(entity->getId());
            ASSERT_NE(shown, nullptr) << when << ": no view of " << describe(*entity);
            const Vec2 off = shown->position() - view->getGridsCenter(*entity);
            EXPECT_LT(off.length(), 0.01) << when << ": misplaced " << describe(*entity);
            EXPECT_TRUE(shown->isVisible()) << when << ": hidden " << describe(*entity);
            if (entity->getType() != ElementType::CONVEYOR) // a step back doesn't move belts back
                EXPECT_EQ(shown->getEntity(), entity) << when << ": stale " << describe(*entity);
            EXPECT_EQ(shown->order(), shown->getOriginLocalZOrder()) << when << ": " << describe(*entity);
            EXPECT_NEAR(shown->scaleX() + shown->scaleY(), 2, 1e-9) << when << ": " << describe(*entity);
            const Node* const layer = shown->isShouldClip() ? &view->getElementClippingLayer() : view.get();
            EXPECT_EQ(shown->parent(), layer) << when << ": " << describe(*entity);
            if (isJewelOrBombType(entity->getType())) { // too many to make all of them anew after each move
                EXPECT_EQ(shown->getOriginLocalZOrder(), viewClassOf(entity->getType())->order)
                    << when << ": " << describe(*entity);
                return;
            }
            const auto anew = view->createElementView(entity);
            EXPECT_EQ(shown->getOriginLocalZOrder(), anew->getOriginLocalZOrder())
                << when << ": " << describe(*entity);
            if (entity->getType() == ElementType::VINE)
                expectLength(static_cast<const VineView&>(*shown), static_cast<const Vine&>(*entity));
            else
                EXPECT_EQ(picturesOf(*shown), picturesOf(*anew)) << when << ": " << describe(*entity);
        };
        for (const ElementGrid& grid : model().grids.all())
            std::ranges::for_each(grid.getElements(), look);
        std::ranges::for_each(model().ropes, look);
        std::ranges::for_each(model().vines, look);
        std::ranges::for_each(model().conveyors, look);
        for (const auto& [id, shown] : view->getEntityViews())
            EXPECT_TRUE(onBoard.contains(id)) << when << ": left over " << describe(*shown->getEntity());
        const std::vector<GridPos> wet = getWaters(model());
        for (const ElementGrid& grid : model().grids.all()) {
            EXPECT_EQ(view->water.hasWater(grid.getGrid()),
                      std::ranges::find(wet, grid.getGrid()) != wet.end())
                << when << ": water at " << grid.getRow() << "," << grid.getColumn();
        }
    }

    // Checks the vine's length. It may still be growing while the player makes the next move.
    void expectLength(const VineView& shown, const Vine& vine) {
        for (int i = 0; i < 600 && shown.getLength() != vine.getLength(); ++i)
            frames(1);
        EXPECT_EQ(shown.getLength(), vine.getLength()) << describe(vine);
    }

    // The pictures that this node shows, without the glow behind it. For an animation, this is any of its
    // frames.
    static std::vector<std::string> picturesOf(const Node& node) {
        std::vector<std::string> names;
        if (const auto* sprite = dynamic_cast<const Sprite*>(&node); sprite && sprite->picture()) {
            const std::string& name = sprite->picture()->name;
            names.push_back(sprite->runningActions() > 0 ? name.substr(0, name.find_last_of('_')) : name);
        }
        for (const NodePtr& child : node.children())
            if (child->isVisible() && child->order() >= 0)
                std::ranges::copy(picturesOf(*child), std::back_inserter(names));
        return names;
    }

    static std::string describe(const BaseEntity& entity) {
        return std::string(keyOf(entity.getType())) + " " + std::to_string(entity.getRow()) + "," +
               std::to_string(entity.getColumn());
    }

    void playRandomTaps(int count) {
        RepeatableEnvironment chance(7);
        for (int i = 0; i < count && !HasFailure(); ++i) {
            const GridPos grid{chance.random(1, model().getMaxRow()),
                               chance.random(1, model().getMaxColumn())};
            if (model().testClear(grid)) {
                tap(grid.row, grid.column);
                finishMove();
                seconds(2); // until bounces have ended, and elements have come back from a distant blast
                const auto isLeaving = [](const auto& shown) { return shown.second->isLeaving(); };
                for (int second = 0; second < 30 && std::ranges::any_of(view->getEntityViews(), isLeaving);
                     ++second)
                    seconds(1);
                expectShownAsPlayed("move " + std::to_string(i) + " at " + std::to_string(grid.row) + "," +
                                    std::to_string(grid.column));
            }
        }
    }

    const FrameWatch::Complain complain = [](const std::string& fault, const BaseEntity& entity) {
        ADD_FAILURE() << describe(entity) << " " << fault;
    };
    FrameWatch watch{complain};
    double frameSeconds = 1.0 / 60;
    std::shared_ptr<Scene> scene = std::make_shared<Scene>();
    RepeatableEnvironment environment;
    std::set<int> foundLeaves; // of the player who opens a board
    std::shared_ptr<LevelView> view;
    std::unique_ptr<LevelControler> controler;
};
