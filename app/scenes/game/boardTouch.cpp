/*
 * Turns a finger on the board into a preview and, when it lifts, a tap. Touching a cell creates an
 * empty preview and starts two timers: the first fills in the group and lights it up, the second
 * adds the targets. After that the preview follows the finger from cell to cell. Leaving the
 * board, a clear that begins, or lifting the finger ends it. The tap is judged afresh on lifting,
 * so a quick one works without a preview.
 */
#include "app/scenes/game/boardTouch.h"

#include "app/game/levelView.h"
#include "app/game/model/damageAreas.h"
#include "app/game/model/levelControler.h"

#include <utility>

namespace {

// Seconds that a finger rests before the board answers; a quick tap shows nothing.
constexpr double SELECT_DELAY = 0.05;
constexpr double TARGET_DELAY = 0.2;

} // namespace

BoardTouch::BoardTouch(Node& listeningNode, LevelControler& board, LevelView& view, OnTap onTap)
    : controler(board),
      levelView(view),
      tap(std::move(onTap)),
      node(listeningNode) {
    listening = node.onTouch({.began =
                                  [this](const Touch& touch) {
                                      follow(touch);
                                      return true;
                                  },
                              .moved = [this](const Touch& touch) { follow(touch); },
                              .ended = [this](const Touch& touch) { lift(touch); },
                              .cancelled = [this](const Touch&) { cancelPreview(); },
                              .swallows = false});
}

// The listeners and timers capture `this`, so they must stop before the object goes.
BoardTouch::~BoardTouch() {
    listening.stop();
    cancelPreview();
}

void BoardTouch::follow(const Touch& touch) {
    touched = levelView.findGrid(touch.position);
    if (!touched || levelView.isClearing()) {
        cancelPreview();
    } else if (!preview) {
        // A preview without a levelModel means that the finger is down but nothing shows yet.
        // Moves until then only update `touched`, which the timer reads when it fires.
        preview.emplace();
        selecting = node.after(SELECT_DELAY, [this] { select(*touched); });
        targeting = node.after(TARGET_DELAY, [this] {
            // Once set, select lights up the targets of each further cell at once, without a new
            // delay.
            showsTargets = true;
            levelView.hints.enableTargetEffect(*preview, true);
        });
    } else if (preview->levelModel && preview->grid != *touched) {
        select(*touched);
    }
}

void BoardTouch::lift(const Touch& touch) {
    cancelPreview();
    const auto grid = levelView.findGrid(touch.position);
    if (!grid)
        return;
    // While a move plays, the board doesn't say why it refuses.
    LevelModel& model = controler.getModel();
    if (levelView.isClearing() ? static_cast<bool>(model.testClear(*grid)) : model.canClear(*grid))
        tap(*grid);
}

void BoardTouch::select(GridPos grid) {
    // The hints are switched off with the old group, so this must happen before `preview` is
    // overwritten.
    unselect();
    const LevelModel& model = controler.getModel();
    SelectedGrids selected = selectElements(model.grids, grid);
    preview = PressedGroup{&model, grid, std::move(selected.group), std::move(selected.blast)};
    levelView.hints.enableSelectedEffect(*preview, true);
    if (showsTargets)
        levelView.hints.enableTargetEffect(*preview, true);
}

void BoardTouch::unselect() {
    if (preview && preview->levelModel) {
        levelView.hints.enableSelectedEffect(*preview, false);
        levelView.hints.enableTargetEffect(*preview, false);
    }
}

// The timers stop first because their callbacks dereference `touched` and `preview`, which may be
// empty from here on.
void BoardTouch::cancelPreview() {
    selecting.stop();
    targeting.stop();
    unselect();
    preview.reset();
    showsTargets = false;
}
