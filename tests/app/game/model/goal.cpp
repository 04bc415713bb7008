/*
 * Checks how goals count down, which goal a cleared element is credited to, and what the model
 * derives from goals and score. The first two tests ask a Goal directly, after each hit or gain of
 * points. The others build a small level from JSON and, apart from the one for stars, tap it, so
 * that clears reach the goals through the controler. Goals are numbered from 1 in remains() and
 * getGoalIndex(), but from 0 in `stats.goals`.
 */
#include "app/game/elementModels/baseElement.h"
#include "app/game/levels/levelReader.h"
#include "app/game/model/headlessPlayer.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"

using namespace testing;

namespace {

using enum ElementColor;

ElementSpec spec(ElementType type, ElementColor color = NONE, int hp = 1) {
    ElementSpec element;
    element.type = type;
    element.color = color;
    element.hp = hp;
    return element;
}

// A running level in which the test places all jewels.
struct Level {
    // Both arguments are raw JSON arrays that are pasted into the level's text. The board must fit
    // the fixed size of 3 rows and 4 columns and use the letters of the legend, or the reading
    // reports faults.
    explicit Level(const std::string& goals, const std::string& board) {
        const auto reading = readLevelDesign(R"({
            "id": 1, "size": [3, 4], "steps": 20, "stars": [160, 1000, 5000], "colors": ["RED", "GREEN", "BLUE"],
            "legend": {"r": [{"type": "JEWEL", "color": "RED"}], "g": [{"type": "JEWEL", "color": "GREEN"}],
                       "b": [{"type": "JEWEL", "color": "BLUE"}], "R": [{"type": "ROW_BOMB", "color": "RED"}],
                       "s": [{"type": "SNOW", "hp": 2}]}, "goals": )" +
                                                 goals + R"(, "board": )" + board + "}",
                                             "goals");
        EXPECT_THAT(reading.faults, IsEmpty());
        controler.emplace(LevelSetup{reading.design}, environment, view);
    }

    void tap(int row, int column) {
        controler->clear({row, column});
        // Without running the frames, the checks after a tap could see a move that is only half
        // done.
        environment.runFrames();
    }
    LevelModel& model() { return controler->getModel(); }
    int remains(int goal) { return model().stats.goals.at(goal - 1).remainNum(); }

    // The environment and the view stand before the controler, so they exist when it is made and
    // are destroyed after it.
    RepeatableEnvironment environment;
    HeadlessPlayer view;
    // Optional, because the design must be read before the controler can be built.
    std::optional<LevelControler> controler;
};

} // namespace

TEST(Goal, CountsTheClearsThatItAsksFor) {
    using enum ElementType;
    auto changingJewel = spec(JEWEL, RED);
    // A random jewel counts for RANDOM_JEWEL, while a plain one of the same colour doesn't.
    changingJewel.random = true;
    const struct {
        GoalSpec goal;
        ElementSpec element;
        // Ice with three layers counts at each hit, a ball with two hit points only when the last
        // one goes. A FENG_CHE counts only if it began with as many hit points as the goal names:
        // with 5 it never does, although it passes through 4 on the way.
        std::vector<int> countedHits; // the numbers of the element's hits that count, from 1
    } cases[] = {
        {{GoalType::JEWEL, 9, RED}, spec(JEWEL, RED), {1}},
        {{GoalType::JEWEL, 9, RED}, spec(ROW_BOMB, RED), {1}},
        {{GoalType::JEWEL, 9, RED}, spec(JEWEL, BLUE), {}},
        {{GoalType::JEWEL, 9, RED}, spec(BOX, RED), {}},
        {{GoalType::RANDOM_JEWEL, 9}, spec(JEWEL, RED), {}},
        {{GoalType::RANDOM_JEWEL, 9}, changingJewel, {1}},
        {{GoalType::ROW_COLUMN_BOMB, 9}, spec(COLUMN_BOMB, BLUE), {1}},
        {{GoalType::ROW_COLUMN_BOMB, 9}, spec(SURROUND_BOMB, BLUE), {}},
        {{GoalType::ICE, 9}, spec(ICE, NONE, 3), {1, 2, 3}},
        {{GoalType::BALL, 9}, spec(BALL, NONE, 2), {2}},
        {{GoalType::FENG_CHE, 9, NONE, 4}, spec(FENG_CHE, NONE, 4), {4}},
        {{GoalType::FENG_CHE, 9, NONE, 4}, spec(FENG_CHE, NONE, 5), {}},
        {{GoalType::SCORE, 9}, spec(JEWEL, RED), {}},
        {{GoalType::INFINITE, 9}, spec(JEWEL, RED), {}},
    };
    RepeatableEnvironment environment;
    const std::vector colors{RED, GREEN, BLUE};
    for (const auto& [goalSpec, elementSpec, countedHits] : cases) {
        Goal goal(goalSpec);
        const auto element = newElement(elementSpec, {environment, colors});
        std::vector<int> counted;
        // The goal is asked after every single hit, as it judges the state that the hit has just
        // left. An element with 3 hit points is therefore asked about three times.
        for (int hit = 1; hit <= elementSpec.hp; ++hit) {
            element->forceClear();
            if (goal.handleClearElement(*element))
                counted.push_back(hit);
        }
        EXPECT_EQ(counted, countedHits) << keyOf(goalSpec.type) << " " << keyOf(elementSpec.type);
        // Each counted hit takes exactly one off, for example 9 - 3 = 6 for the ice. The refused
        // ones leave the number alone.
        EXPECT_EQ(goal.remainNum(), 9 - static_cast<int>(counted.size()));
    }
}

TEST(Goal, CountsPointsOnlyForAScore) {
    Goal score({GoalType::SCORE, 5000});
    EXPECT_TRUE(score.handleScore(1200));
    EXPECT_EQ(score.remainNum(), 3800);
    // A negative remainder is kept as it is, not raised to 0, so callers must expect values below
    // zero.
    score.setRemainNum(-2);
    EXPECT_EQ(score.remainNum(), -2);
    EXPECT_FALSE(Goal({GoalType::SNOW, 3}).handleScore(1200));
}

// The red bomb counts for both goals. It flies to the first one that isn't finished.
TEST(Goal, OneClearServesEveryGoalThatTakesIt) {
    Level level(R"([{"type": "JEWEL", "color": "RED", "num": 1}, {"type": "ROW_COLUMN_BOMB", "num": 2}])",
                R"(["r R g b", "b g b g", "g b g b"])");
    const auto jewel = level.model().getTopElement({1, 1});
    const auto bomb = level.model().getTopElement({1, 2});
    level.tap(1, 1);
    // The jewel and the bomb are both red, so the goal for one jewel ends at 1 - 2 = -1.
    EXPECT_EQ(level.remains(1), -1);
    EXPECT_EQ(level.remains(2), 1);
    // The jewel already finishes the first goal, so the bomb is sent on to the second, though both
    // goals count it.
    EXPECT_EQ(jewel->getGoalIndex(), 1);
    EXPECT_EQ(bomb->getGoalIndex(), 2);
    EXPECT_FALSE(level.model().isGoalComplete());
}

TEST(Goal, MovesWithoutProgressAddUp) {
    // The snow has two layers, and clearing one is progress enough.
    Level level(R"([{"type": "SNOW", "num": 4}])", R"(["r r g g", "b g b b", "s g g r"])");
    EXPECT_EQ(level.model().getNumNotClearGoals(), 0);
    level.tap(1, 1);
    level.tap(1, 3);
    // Neither of the two groups touches the snow, so each move adds one.
    EXPECT_EQ(level.model().getNumNotClearGoals(), 2);
    level.tap(3, 2); // beside the snow
    // One layer is gone: 4 - 1 = 3. That sets the count of fruitless moves back to 0.
    EXPECT_EQ(level.remains(1), 3);
    EXPECT_EQ(level.model().getNumNotClearGoals(), 0);
}

TEST(Goal, FindsWhatTheUnfinishedGoalsNeed) {
    Level level(R"([{"type": "SNOW", "num": 1}, {"type": "JEWEL", "color": "BLUE", "num": 5}])",
                R"(["s r r b", "g g b r", "r b g s"])");
    // With `true`, the elements of all unfinished goals come in the order of the goals, and row by
    // row within each. With `false`, those of just one goal come, and the test accepts either.
    const auto grids = [&](bool all) {
        std::vector<GridPos> found;
        for (const auto& element : level.model().getGoalElements(all))
            found.push_back(element->getGrid());
        return found;
    };
    const std::vector<GridPos> snow{{1, 1}, {3, 4}};
    const std::vector<GridPos> blue{{1, 4}, {2, 3}, {3, 2}};
    EXPECT_THAT(grids(true), ElementsAre(snow[0], snow[1], blue[0], blue[1], blue[2]));
    EXPECT_THAT(grids(false), AnyOf(snow, blue));
    level.tap(1, 2); // removes the snow that it needed
    // Snow is still on the board, but its goal is finished. Only the three blue jewels can be the
    // answer now.
    EXPECT_THAT(grids(false), SizeIs(3));
    // Index 1 is the second goal, the one for blue jewels.
    level.model().stats.goals[1].setRemainNum(0);
    EXPECT_THAT(grids(false), IsEmpty());
}

TEST(Stars, ComeWithTheScore) {
    Level level(R"([{"type": "SNOW", "num": 1}])", R"(["r r g b", "b g b g", "g b g b"])");
    // The limits are 160, 1000 and 5000, and reaching one exactly is enough: 159 gives no star,
    // 160 gives one.
    for (const auto& [score, stars] : {std::pair(159, 0), {160, 1}, {999, 1}, {1000, 2}, {5000, 3}}) {
        // The score is set directly, which works because the stars are worked out from it when
        // they are asked for.
        level.model().stats.totalScore = score;
        EXPECT_EQ(level.model().getStar(), stars) << score;
    }
}
