/*
 * Turns touches on a node into a preview of the group under the finger and, on lifting, into one
 * tap on a cell that can be cleared. Each touch or move goes through follow, which starts two
 * timers for the first cell and afterwards only swaps the group. A preview without a level model
 * means that the timers have started but nothing is drawn yet. Lifting and cancelling take the
 * same path, which clears the preview before a tap is reported.
 */
#include "app/scenes/game/input/boardTouch.h"

#include "app/game/levelView.h"
#include "app/game/model/damageAreas.h"
#include "app/game/model/levelModel.h"
#include "app/screens/uiManager.h"

#include <utility>

namespace {

// Seconds that a finger must rest before the board shows what it would clear. A quick tap shows nothing.
constexpr double SELECT_DELAY = 0.05;
// Must stay longer than SELECT_DELAY, since the targets are drawn for a group that select has
// filled in.
constexpr double TARGET_DELAY = 0.2;

} // namespace

BoardTouch::BoardTouch(Node& listeningNode, LevelModel& model, LevelView& view, OnTap onTap)
    : levelModel(model),
      levelView(view),
      tap(std::move(onTap)),
      node(listeningNode) {
    const auto ended = [this](const Touch& touch) { lift(touch); };
    listening = node.onTouch({.began =
                                  [this](const Touch& touch) {
                                      follow(touch);
                                      return true;
                                  },
                              .moved = [this](const Touch& touch) { follow(touch); },
                              .ended = ended,
                              .cancelled = ended,
                              .swallows = false});
}

BoardTouch::~BoardTouch() {
    listening.stop();
    cancelPreview();
}

void BoardTouch::follow(const Touch& touch) {
    const auto grid = levelView.findGrid(touch.position);
    if (!grid) {
        cancelPreview();
        return;
    }
    // Stored in a member, so that the select timer picks the cell the finger is on when it fires,
    // not the one where it began.
    touched = grid;
    if (!preview) {
        preview.emplace();
        selecting = node.after(SELECT_DELAY, [this] { select(*touched); });
        targeting = node.after(TARGET_DELAY, [this] {
            showsTargets = true;
            levelView.hints.enableTargetEffect(*preview, true);
        });
    } else if (preview->levelModel && preview->grid != *touched) {
        select(*touched);
    }
}

void BoardTouch::lift(const Touch& touch) {
    cancelPreview();
    if (uiManager().hasUIShow()) // it has opened under the finger, and taken the touch away
        return;
    const auto grid = levelView.findGrid(touch.position);
    if (!grid || !levelModel.canClear(*grid))
        return;
    const OnTap callback = tap; // a copy, since the call may destroy this object
    callback(*grid);
}

void BoardTouch::select(GridPos grid) {
    // The effects of the old group must be switched off while preview still holds it.
    unselect();
    SelectedGrids selected = selectElements(levelModel.grids, grid);
    preview = PressedGroup{&levelModel, grid, std::move(selected.group), std::move(selected.blast)};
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

void BoardTouch::cancelPreview() {
    selecting.stop();
    targeting.stop();
    unselect();
    preview.reset();
    showsTargets = false;
}
