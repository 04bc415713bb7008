// Plays the movements of elements.
#include "app/game/define/commands/elementCommands.h"
#include "app/game/elementViews/entityView.h"
#include "app/game/levelView.h"
#include "app/game/viewCommands/viewCommands.h"
#include "app/language/languageConfig.h"
#include "app/screens/utils.h"

#include <algorithm>
#include <unordered_map>

namespace {

constexpr double STEP_SECONDS = 0.3; // seconds of a walk from one cell to the next
constexpr double SHUFFLE_SECONDS = 0.5;

// Elements fall faster from pass to pass, up to a full speed.
double passSeconds(int pass) {
    return std::max(0.09 - 0.004 * pass * pass / (pass + 1), 0.068);
}

// A landed element is squashed and stretched a little.
Action bounce() {
    constexpr double phase = 0.1;
    return sequence(together(moveBy(phase, {0, -4}), scaleTo(phase, 1.08, 0.87)),
                    together(moveBy(phase, {0, 4}), scaleTo(phase, 0.97, 1.06)), scaleTo(phase, 1));
}

// The middle of the cell where the view is. Right after a blast, an element may be a little beside it, and
// comes back by itself.
Vec2 findRest(const LevelView& levelView, const EntityView& view) {
    const auto grid = levelView.findGrid(levelView.pointToWorld(view.position()));
    return grid ? levelView.getGridCenter(*grid) : view.position();
}

// The way of one element through all passes of a drop.
struct Fall {
    ElementPtr element;
    std::vector<const DropRecord*> passes; // null for passes in which it waits
};

class Drop {
public:
    Drop(LevelView& view, const DropElements& drop) : levelView(view) {
        int pass = 0;
        for (const DropPass& records : drop.dropData) {
            ++pass;
            for (const DropRecord& record : records)
                for (const ElementPtr& element : record.elements)
                    addStep(element, pass, record);
        }
    }

    void play(BaseCommand& command) {
        double landed = 0;
        // Elements that are cleared later in the same move needn't have landed.
        for (const Fall& fall : falls)
            if (!fall.element->isDead())
                landed = std::max(landed, landingSeconds(fall));
        for (const Fall& fall : falls) {
            EntityView& view = *levelView.getEntityViewById(fall.element->getId());
            // All come down together, since what has landed may lie on something that didn't fall as far.
            view.raise(std::max(landed, landingSeconds(fall)), BoardOrder::ELEMENT_MAX);
            view.run(makeFall(view, fall));
        }
        // Bounces, and flights to the goals, may go on after the command has finished.
        if (landed > 0)
            levelView.scheduleOnce(landed, command.finishedCallback());
        else
            command.finish();
    }

private:
    void addStep(const ElementPtr& element, int pass, const DropRecord& record) {
        const int id = element->getId();
        if (!levelView.getEntityViewById(id))
            return;
        const auto [known, isNew] = indexes.emplace(id, falls.size());
        if (isNew)
            falls.push_back({element, {}});
        auto& passes = falls[known->second].passes;
        passes.resize(pass);
        passes[pass - 1] = &record;
    }

    static double landingSeconds(const Fall& fall) {
        double seconds = 0;
        for (size_t pass = 1; pass <= fall.passes.size(); ++pass)
            seconds += passSeconds(static_cast<int>(pass));
        return seconds;
    }

    // All steps are relative, since the element may walk or recoil from a blast meanwhile.
    Action makeFall(EntityView& view, const Fall& fall) const {
        std::vector<Action> steps;
        for (size_t pass = 1; pass <= fall.passes.size(); ++pass) {
            const double seconds = passSeconds(static_cast<int>(pass));
            const DropRecord* const record = fall.passes[pass - 1];
            if (!record) {
                steps.push_back(delay(seconds));
                continue;
            }
            const GridPos target{record->toRow, record->toColumn};
            const Vec2 to = levelView.getGridCenter(target);
            const Vec2 above = levelView.getGridCenter({record->toRow - 1, record->toColumn});
            Vec2 from = levelView.getGridCenter({record->fromRow, record->fromColumn});
            if (record->type == DropType::SUPPLEMENT) {
                steps.push_back(placeAt(above));
                steps.push_back(show());
            } else if (record->type == DropType::TELEPORTATION) {
                steps.push_back(moveBy(0, above - levelView.getGridCenter(levelView.getGateTo(target))));
                from = above;
            }
            steps.push_back(moveBy(seconds, to - from));
        }
        if (fall.passes.back()->type == DropType::COLLECTION) {
            steps.push_back(call([&view] { view.checkFlyToTarget(); }));
        } else {
            steps.push_back(bounce());
            steps.push_back(show());
        }
        return sequence(std::move(steps));
    }

    LevelView& levelView;
    std::vector<Fall> falls;
    std::unordered_map<int, size_t> indexes; // by entity
};

void walk(LevelView& levelView, const ExchangeInfo& info) {
    if (EntityView* view = levelView.getEntityViewById(info.elementId)) {
        const Vec2 from = levelView.getGridCenter({info.fromRow, info.fromColumn});
        const Vec2 to = levelView.getGridCenter({info.toRow, info.toColumn});
        view->raise(STEP_SECONDS, BoardOrder::ELEMENT_MAX); // the other one may still recoil from a blast
        view->raiseLids(STEP_SECONDS, from);
        view->raiseLids(STEP_SECONDS, to);
        view->walk();
        view->run(sequence(moveBy(STEP_SECONDS, to - from), call([view] { view->stand(); })));
    }
}

void shuffle(LevelView& levelView, const std::vector<MoveInfo>& moves) {
    for (const MoveInfo& move : moves) {
        if (EntityView* view = levelView.getEntityViewById(move.elementId)) {
            view->stopActions();
            view->stand(); // a slime may have been creeping
            view->setScale(1);
            view->setRotation(0); // it may have been turned for a hint
            view->raise(SHUFFLE_SECONDS, BoardOrder::ELEMENT_MAX);
            view->run(moveTo(SHUFFLE_SECONDS, levelView.getGridCenter({move.row, move.column})));
        }
    }
}

} // namespace

void addMovementPlayers(CommandPlayers& players, LevelView& levelView) {
    players.on<DropElements>(
        [&levelView](DropElements& drop, BaseCommand& command) { Drop(levelView, drop).play(command); });

    players.on<MoveElement>([&levelView](MoveElement& move, BaseCommand& command) {
        EntityView* const view = levelView.getEntityViewById(move.elementId);
        if (!view) {
            command.finish();
            return;
        }
        view->raise(STEP_SECONDS, BoardOrder::ELEMENT_MAX);
        view->walk();
        // The element may begin to fall while it walks. Both movements are relative, so they add up.
        const Vec2 way = levelView.getGridCenter({move.row, move.column}) - findRest(levelView, *view);
        view->run(sequence(moveBy(STEP_SECONDS, way), call([view] { view->stand(); })));
        levelView.scheduleOnce(STEP_SECONDS, command.finishedCallback());
    });

    players.on<ExchangeElement>([&levelView](ExchangeElement& change, BaseCommand& command) {
        constexpr double margin = 0.005;
        walk(levelView, change.info1);
        walk(levelView, change.info2);
        levelView.scheduleOnce(STEP_SECONDS + margin, command.finishedCallback());
    });

    players.on<Rearrange>([&levelView](Rearrange& change, BaseCommand& command) {
        if (change.moveInfos.empty()) {
            command.finish();
            return;
        }
        const auto start = [&levelView, moves = change.moveInfos, done = command.finishedCallback()] {
            shuffle(levelView, moves);
            levelView.scheduleOnce(SHUFFLE_SECONDS, done);
        };
        if (change.useProp) {
            start();
        } else {
            constexpr double readingSeconds = 0.2;
            showTextTip(languageConfig().getString("rearrange_tips_1"));
            levelView.scheduleOnce(readingSeconds, start);
        }
    });
}
