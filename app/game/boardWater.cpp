/*
 * Keeps one water sprite per wet cell in a flat list and animates its coming and going. A cell
 * counts as wet from the moment fillWaterWithAnimation starts a flow towards it, since the sprite
 * is stored at once, and as dry from the moment it begins to fade. Water shown by the fake methods
 * and runDry isn't stored, so it changes nothing for hasWater. init must size the list first;
 * until then, filling a cell does nothing and fillWaterWithAnimation calls back at once.
 */
#include "app/game/boardWater.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/levelView.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/layout/particles.h"

#include <algorithm>
#include <array>
#include <utility>

namespace {

constexpr auto STILL_WATER = "gameEffect/liuShui/water.png";
constexpr auto WHIRLPOOL = "gameEffect/xuanWo/xuanWo.csb";
constexpr std::array<std::string_view, 2> BUBBLES{"particles/particle_shuiPao.plist",
                                                  "particles/paopao.plist"};
constexpr size_t MAX_BUBBLES = 13;
constexpr double DRYING = 0.25; // seconds

FrameAnimationPtr getFlowAnimation(bool isDiagonal) {
    return animationUtils().getAnimationFromCache(
        animationConfig().get(isDiagonal ? "liuShuiXie" : "liuShuiHeng"));
}

// In the pictures, the water flows to the right, or down to the right.
double rotationOf(WaterDirection direction) {
    // A quarter turn clockwise takes right to down, and down-right to down-left, so one angle
    // serves a straight direction and a diagonal. RIGHT and DOWN_RIGHT need no turn.
    switch (direction) {
    case WaterDirection::DOWN:
    case WaterDirection::DOWN_LEFT:
        return 90;
    case WaterDirection::LEFT:
    case WaterDirection::UP_LEFT:
        return 180;
    case WaterDirection::UP:
    case WaterDirection::UP_RIGHT:
        return 270;
    default:
        return 0;
    }
}

} // namespace

FlowDurations measureWaterFlow() {
    return {getFlowAnimation(false)->duration(), getFlowAnimation(true)->duration()};
}

void BoardWater::init(const StreamMarks& stream) {
    waters.assign(static_cast<size_t>(levelView.getMaxRow()) * levelView.getMaxColumn(), nullptr);
    if (stream.exit && stream.isMarked)
        addMark("chuShui", *stream.exit, -48);
    fillWaterToEntries(stream.entries, stream.isMarked ? EntryLook::MARKED : EntryLook::PLAIN);
}

void BoardWater::reinit(const std::vector<GridPos>& wetGrids) {
    const auto isWet = [&wetGrids](GridPos grid) {
        return std::ranges::find(wetGrids, grid) != wetGrids.end();
    };
    for (int row = 1; row <= levelView.getMaxRow(); ++row) {
        for (int column = 1; column <= levelView.getMaxColumn(); ++column) {
            // Wet cells keep the sprite they have, as fillWater skips them. A cell that falls dry
            // loses its bubbles and shot too, without a fade.
            if (const GridPos grid{row, column}; isWet(grid)) {
                fillWater(grid);
            } else if (hasWater(grid)) {
                std::exchange(waters[indexOf(grid)], nullptr)->removeFromParent();
                removeWaterParticles(grid);
                removeShot(grid);
            }
        }
    }
}

void BoardWater::removeShot(GridPos cannon) {
    std::erase_if(shots, [cannon](const Shot& shot) {
        if (shot.cannon != cannon)
            return false;
        shot.water->removeFromParent();
        return true;
    });
}

// ---- Cells ----

size_t BoardWater::indexOf(GridPos grid) const {
    // Rows and columns count from 1. With 9 columns, row 2, column 3 gives 1 * 9 + 3 - 1 = 11.
    return static_cast<size_t>(grid.row - 1) * levelView.getMaxColumn() + grid.column - 1;
}

bool BoardWater::hasWater(GridPos grid) const {
    return !waters.empty() && levelView.isValidGrid(grid) && waters[indexOf(grid)];
}

Sprite* BoardWater::addStill(Vec2 position) {
    Sprite* const water = levelView.add(std::make_shared<Sprite>(STILL_WATER), BoardOrder::WATER);
    water->setPosition(position);
    return water;
}

void BoardWater::fillWater(GridPos grid) {
    if (!waters.empty() && !hasWater(grid))
        waters[indexOf(grid)] = addStill(levelView.getGridCenter(grid));
}

void BoardWater::fakeFillWater(GridPos grid) {
    addStill(levelView.getGridCenter(grid));
}

void BoardWater::runDry(GridPos grid) {
    addStill(levelView.getGridCenter(grid))->run(sequence(fadeOut(DRYING), removeSelf()));
}

void BoardWater::fillWaterToEntries(const std::vector<GridPos>& entries, EntryLook look) {
    for (const GridPos entry : entries) {
        fillWater(entry);
        if (look == EntryLook::MARKED) {
            // The water seems to come from the cell above the entry, which may lie off the board,
            // so it isn't stored.
            fakeFillWater({entry.row - 1, entry.column});
            addMark("jinShui", entry, 64);
        }
    }
}

void BoardWater::addMark(std::string_view animation, GridPos grid, double above) {
    const NodePtr mark = animationUtils().createAnimation(animationConfig().get(animation));
    mark->setPosition(levelView.getGridCenter(grid) + Vec2{0, above});
    levelView.add(mark, BoardOrder::PASSAGEWAY);
}

void BoardWater::addRewardLevelSign(Vec2 position) {
    levelView.add(engine().layouts.make(WHIRLPOOL), BoardOrder::PASSAGEWAY)
        ->setPosition(position + Vec2{0, 12});
}

// ---- Flowing ----

Sprite* BoardWater::flow(const WaterEdge& edge, Callback done) {
    const FrameAnimationPtr wave = getFlowAnimation(isSlashDirection(edge.direction));
    Sprite* const water = levelView.add(std::make_shared<Sprite>(), BoardOrder::WATER);
    water->setPosition(levelView.getGridCenter(edge.to));
    water->setRotation(rotationOf(edge.direction));
    // The sprite stays empty for depth seconds, so edges started together can still fill one after
    // another.
    water->run(sequence(delay(edge.depth), animate(wave)));
    levelView.scheduleOnce(edge.depth + wave->duration(), std::move(done));
    return water;
}

void BoardWater::fillWaterWithAnimation(const WaterEdge& edge, Callback done) {
    if (waters.empty() || !levelView.isValidGrid(edge.to) || hasWater(edge.to))
        return done();
    // Decided now, because endWait may have cleared the list by the time the water arrives.
    const bool staysWet = std::ranges::find(driedEarly, edge.to) == driedEarly.end();
    // Storing the sprite at once keeps a second flow out of the cell. If the cell dried during the
    // wait, the water still runs in and then fades, and done doesn't wait for that fade.
    waters[indexOf(edge.to)] = flow(edge, [this, edge, staysWet, done = std::move(done)] {
        if (!staysWet)
            cutWaters({edge.to}, [] {});
        done();
    });
}

void BoardWater::fakeFillWaterWithAnimcation(const WaterEdge& edge, Callback done) {
    flow(edge, std::move(done));
}

void BoardWater::endWait() {
    // Overlapping waits share the list, so it is cleared when the last of them ends.
    if (--waitingFlows == 0)
        driedEarly.clear();
}

void BoardWater::cutWaters(const std::vector<GridPos>& grids, const Callback& done) {
    bool isFading = false;
    for (const GridPos grid : grids) {
        // Noted even if the cell holds no water, since a flow that is still waiting may be headed
        // there.
        if (waitingFlows > 0)
            driedEarly.push_back(grid);
        if (!hasWater(grid))
            continue;
        isFading = true;
        // The slot is emptied before the fade, so new water can enter the cell while the old
        // sprite vanishes.
        Sprite* const water = std::exchange(waters[indexOf(grid)], nullptr);
        water->stopActions(); // it may still be flowing in
        water->run(sequence(fadeOut(DRYING), removeSelf()));
        removeWaterParticles(grid);
    }
    // The sprites fade together, so one timer does for them. With nothing to fade, done is called
    // before this method returns.
    if (isFading)
        levelView.scheduleOnce(DRYING, done);
    else
        done();
}

// ---- Bubbles ----

bool BoardWater::hasBubbles(GridPos grid) const {
    return std::ranges::any_of(
        bubbles, [grid](const Bubbles& some) { return some.grids[0] == grid || some.grids[1] == grid; });
}

void BoardWater::createWaterParticles(const std::vector<WaterStep>& path) {
    const int length = static_cast<int>(path.size());
    if (length < 2)
        return;
    // A path of 5 steps gets 3 tries, and each may miss: with 4 added to the range, the pick is 1
    // to 9, and 6 to 9 add nothing. The cap counts the bubbles on the whole board.
    for (int tries = (length + 1) / 2; tries > 0 && bubbles.size() < MAX_BUBBLES; --tries) {
        const int pick = chance.integer(1, length + chance.integer(4, 8));
        if (pick > length)
            continue;
        const WaterEdge& edge = path[pick - 1].edge;
        if (hasBubbles(edge.from) && hasBubbles(edge.to))
            continue;
        const Vec2 from = levelView.getGridCenter(edge.from), to = levelView.getGridCenter(edge.to);
        const auto view = std::make_shared<Particles>(BUBBLES[chance.integer(0, 1)]);
        view->setPosition(from + (to - from) * chance.real());
        // The list of bubbles holds plain pointers, so a view must not vanish before
        // removeWaterParticles takes it out.
        view->removesItself = false;
        view->setVisible(false);
        const double arrival = edge.depth + getFlowAnimation(isSlashDirection(edge.direction))->duration();
        view->run(sequence(delay(arrival), show()));
        bubbles.push_back({{edge.from, edge.to}, levelView.add(view, BoardOrder::WATER_PARTICLES)});
    }
}

void BoardWater::removeWaterParticles(GridPos grid) {
    // Bubbles lie between two cells, so they go as soon as either runs dry.
    std::erase_if(bubbles, [grid](const Bubbles& some) {
        if (some.grids[0] != grid && some.grids[1] != grid)
            return false;
        some.view->removeFromParent();
        return true;
    });
}
